#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "game/app/NotYet.h"

/// The month cards that the player has bought.
class MonthCardManager {
public:
	static inline Global<bool> IsBuyMonthCard;                ///< one is running
	static inline Global<bool> IsReceiveDailyMonthCardReward; ///< its gift of today was taken
	/// Whether the card runs that lets scenes gather by themselves.
	static bool AcquisitionCardIsHave() { return NotYet(false); }
	/// The skills for formation fights in its three slots; 0 for an empty one.
	static std::vector<int> FittedSkills();

	/// How long that still runs; empty when it does not.
	static std::string AcquisitionCardTime() { return NotYet(""); }
	/// Takes over what the game service knows; null when there is no card.
	static void Init_ServerData(const Json &monthCard) { NotYet(); }
	/// Notes the day of the last daily reward.
	static void TrySetGetGiftTime() { NotYet(); }
	/// Ends a card whose time is over.
	static void CheckCard() { NotYet(); }
	static inline Global<bool> IsClickAutomaticAcquisition; ///< its screen has been looked at
};
