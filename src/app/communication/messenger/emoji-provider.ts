/*
 * Holds the emojis in one text table and cuts it into pages of equal size, of which the last may
 * be shorter.
 */
import { Injectable } from '@angular/core';

/** Faces, hands, people, families and clothes. */
const table = `
  😀 😃 😄 😁 😆 😅 😂 🤣 ☺️ 😊 😇 🙂 🙃 😉 😌
  😍 😘 😗 😙 😚 😋 😜 😝 😛 🤑 🤗 🤓 😎 🤡 🤠
  😏 😒 😞 😔 😟 😕 🙁 ☹️ 😣 😖 😫 😩 😤 😠 😡
  😶 😐 😑 😯 😦 😧 😮 😲 😵 😳 😱 😨 😰 😢 😥
  🤤 😭 😓 😪 😴 🙄 🤔 🤥 😬 🤐 🤢 🤧 😷 🤒 🤕
  😈 👿 👹 👺 💩 👻 💀 ☠️ 👽 👾 🤖 🎃 😺 😸 😹
  😻 😼 😽 🙀 😿 😾
  👐 🙌 👏 🙏 🤝 👍 👎 👊 ✊ 🤛 🤜 🤞 ✌️ 🤘 👌
  👈 👉 👆 👇 ☝️ ✋ 🤚 🖐 🖖 👋 🤙 💪 🤟 ✍️ 🤳
  💅 🖖 💍 💋 👄 👅 👂 👃 👣 👁️ 👀 🗣 👤 👥
  👶 👦 👧 👨 👩 👱 👱‍♀️ 👴 👵 👲
  👳 👳‍♀️ 👮 👮‍♀️ 👷 👷‍♀️ 💂 💂‍♀️ 🕵 🕵️‍♀️
  👩‍⚕️ 👨‍⚕️ 👩‍🌾 👨‍🌾 👩‍🍳 👨‍🍳 👩‍🎓 👨‍🎓 👩‍🎤 👨‍🎤
  👩‍🏫 👨‍🏫 👩‍🏭 👨‍🏭 👩‍💻 👨‍💻 👩‍💼 👨‍💼 👩‍🔧 👨‍🔧
  👩‍🔬 👨‍🔬 👩‍🎨 👨‍🎨 👩‍🚒 👨‍🚒 👩‍✈️ 👨‍✈️ 👩‍🚀 👨‍🚀
  👩‍⚖️ 👨‍⚖️ 👸 🤴 👰 🤵 👼 🤰 🙇 🙇‍♀️
  💁 💁‍♂️ 🙅 🙅‍♂️ 🙆 🙆‍♂️ 🙋 🙋‍♂️ 🤦 🤦‍♀️
  🤦‍♂️ 🤷 🤷‍♀️ 🤷‍♂️ 🙎 🙎‍♂️ 🙍 🙍‍♂️ 💇 💇‍♂️
  💆 💆‍♂️ 🕴 💃 🕺 👯 👯‍♂️ 🚶 🚶‍♀️ 🏃
  🏃‍♀️
  👫 👭 👬 💑 👩‍❤️‍👩 👨‍❤️‍👨 💏 👩‍❤️‍💋‍👩 👨‍❤️‍💋‍👨 👪
  👨‍👩‍👧 👨‍👩‍👧‍👦 👨‍👩‍👦‍👦 👨‍👩‍👧‍👧 👩‍👩‍👦 👩‍👩‍👧 👩‍👩‍👧‍👦 👩‍👩‍👦‍👦 👩‍👩‍👧‍👧 👨‍👨‍👦
  👨‍👨‍👧 👨‍👨‍👧‍👦 👨‍👨‍👦‍👦 👨‍👨‍👧‍👧 👩‍👦 👩‍👧 👩‍👧‍👦 👩‍👦‍👦 👩‍👧‍👧 👨‍👦
  👨‍👧 👨‍👧‍👦 👨‍👦‍👦 👨‍👧‍👧
  👚 👕 👖 👔 👗 👙 👘 👠 👡 👢 👞 👟 👒 🎩 🎓
  👑 ⛑ 🎒 👝 👛 👜 💼 👓 🕶 🌂 ☂️
`;

/**
 * Five full rows in the six columns of the picker. The line breaks of the table have no influence
 * on the pages.
 */
const pageSize = 30;

/** The emojis of the emoji picker, by page. */
@Injectable({ providedIn: 'root' })
export class EmojiProvider {
  getEmojis(): string[][] {
    // Without trim, the line break at the start would give an empty first entry. The joiner inside
    // a combined emoji is not whitespace, so split leaves it whole.
    const emojis = table.trim().split(/\s+/);
    const pages = Math.ceil(emojis.length / pageSize);
    // Page 1, for example, takes the places 30 to 59. On the last page slice stops at the end of
    // the array.
    return Array.from({ length: pages }, (_, page) => emojis.slice(page * pageSize, (page + 1) * pageSize));
  }
}
