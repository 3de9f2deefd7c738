#pragma once

/// A copy of the last good FileSave.txt beside it, so that damage to that file costs no settings and no purchases.
class DeviceTwin {
public:
	/// Copies the device file, which has just been written or read. From any thread. The copy is not flushed: when a
	/// power cut tears it, the file itself is whole, and the next start copies that again.
	static void Renew();
	/// Takes the place of a device file that is gone or was put aside, and is loaded. False when it is no good either.
	static bool StepIn();
};
