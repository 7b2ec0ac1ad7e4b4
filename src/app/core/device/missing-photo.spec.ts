/*
 * Checks how errors of the camera, the gallery and the browser are sorted into refused, failed and
 * cancelled.
 */
import { explainMissingPhoto } from './missing-photo';

describe('explainMissingPhoto', () => {
  // Code 0005 decides without "denied" in its message; errors without a code depend on their
  // words, and unknown ones count as failed.
  it.each([
    [{ code: 'OS-PLUG-CAMR-0005', message: "Couldn't access your photo gallery." }, 'PICTURE_REFUSED'],
    [{ message: 'User denied access to camera' }, 'PICTURE_REFUSED'],
    [{ code: 'OS-PLUG-CAMR-0007', message: 'No camera available.' }, 'PICTURE_FAILED'],
    [new TypeError('Failed to fetch'), 'PICTURE_FAILED'],
    [{ code: 'OS-PLUG-CAMR-0013' }, undefined],
    [{ code: 'OS-PLUG-CAMR-0020' }, undefined],
    [{ message: 'User cancelled photos app' }, undefined],
    [{ message: 'No file selected' }, undefined],
  ])('%o: %s', (error, reason) => expect(explainMissingPhoto(error)).toBe(reason));
});
