#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/shop/adverts/AdvertisementType.h"

#include <string>

/// The helps of aid_continue_def, the same whichever way the player came by them. What a help is meant for stands in
/// AdvertisementInfo and FileShopInfo; when that is gone, nothing happens.
///
/// Each feature says in its own folder which wait a help shortens, or what it gives. A help of which nobody says
/// anything does nothing here, for the screen that offered it does it.
///
///     static const Aids::Of errand(AdvertisementType::帮工加速, {.start = ErrandStart, .left = ErrandLeft});
class Aids {
public:
	enum class Way { Diamonds, Advert, Share };

	struct Help {
		/// The moment at which the wait began, in real seconds: it moves back by as many hours as the row's aidvalue
		/// says. Null when nobody waits.
		double *(*start)() = nullptr;
		/// How many seconds of the wait are left. While there are any, the offer stays open for another help.
		double (*left)() = nullptr;
		/// Whether there is nothing left to hurry, for a wait after which the offer closes in any case.
		bool (*isOver)() = nullptr;
		/// How long such a wait still takes, as its own screen tells it.
		std::string (*timeLeft)() = nullptr;
		/// For a help that shortens no wait. `value` is the row's aidvalue.
		void (*give)(int value, Way way) = nullptr;
	};
	struct Of {
		Of(AdvertisementType type, const Help &help);
	};

	static void Give(AdvertisementType type, int value, Way way);
	/// One was given, a frame ago: what offered it has closed by now.
	static Global<Signal<AdvertisementType>> given;
	/// The player has closed the offer of one.
	static Global<Signal<AdvertisementType>> declined;
	/// Whether the wait that this help shortens is not over yet.
	static bool IsStillWaiting(AdvertisementType type);
	/// Whether it has ended by itself, or is gone: a help would change nothing.
	static bool HasEnded(AdvertisementType type);
	/// How long it still takes, as "01:05:09"; empty when there is no such wait.
	static std::string TimeLeft(AdvertisementType type);
};
