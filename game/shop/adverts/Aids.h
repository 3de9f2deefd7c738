#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/shop/adverts/AdvertisementType.h"

/// The helps of aid_continue_def, the same whichever way the player came by them. What a help is meant for stands in
/// AdvertisementInfo and FileShopInfo; when that is gone, nothing happens.
class Aids {
public:
	enum class Way { Diamonds, Advert, Share };

	/// `value` is the row's aidvalue: hours for a wait, an id for equipment. Some helps do nothing here, for the screen
	/// that offered them does it.
	static void Give(AdvertisementType type, int value, Way way);
	/// One was given, a frame ago: what offered it has closed by now.
	static inline Global<Signal<AdvertisementType>> given;
	/// The player has closed the offer of one.
	static inline Global<Signal<AdvertisementType>> declined;
	/// Whether the wait that this help shortens is not over yet.
	static bool IsStillWaiting(AdvertisementType type);
};
