/*
 * Returns 50 if the device model contains a listed text, so "iPhone11" covers "iPhone11,8" too,
 * and otherwise 0.
 */
#include "game/ui/widgets/ScreenFit.h"

#include "game/app/Util.h"

float ScreenFit::Notch() {
	std::string model = Util::GetSystemInfo()["DeviceModel"].AsText();
	for (const char *one : {"iPhone10,3", "iPhone10,6", "iPhone11", "iPhone12"})
		if (model.find(one) != std::string::npos) return 50;
	return 0;
}
