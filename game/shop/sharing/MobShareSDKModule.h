#pragma once

#include "game/shop/sharing/ShareMoudel.h"

/// Hands a picture to whoever shares it, and pays the share when that has answered.
class MobShareSDKModule {
public:
	/// Tells the SDK that the player has agreed to the privacy policy. A practice share needs no consent.
	static void Init() {}
	/// The file of the picture with that number.
	static std::string SetContent(int name);
	static void ToShare(ShareTarget pType, int name);
};
