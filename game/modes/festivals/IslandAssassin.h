#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "game/modes/festivals/assassin/HolidyDraw.h"
#include "game/modes/festivals/assassin/HolidyMall.h"
#include "game/modes/festivals/assassin/HolidyTaskBook.h"
#include "game/save/InSlot.h"

namespace IslandAssassin {

/// A lasting event with a turntable, a level pass and two shops. The game service says whether it is on.
class IslandAssassin : public InSlot<IslandAssassin> {
public:
	/// The kind of fight against players after which a bounty may come.
	enum class BountyOrderDropType : int {
		争霸赛,     ///< the arena
		巅峰对决,   ///< the tournament
		博物馆掠夺, ///< a raid on a museum
		群岛,       ///< the islands
		博物馆合作, ///< a raid by a team
		博物馆盗窃  ///< a loan from another museum
	};
	/// Its parts are rows of activity_def.
	enum Activity { Turntable = 1, LevelPass = HolidyTaskBook::OwnActivity, Packs };

	// What the game service said last holds for all games.
	static inline Global<bool> ActivityIsEnable{true};
	static inline Global<bool> OpenHolidyAddition{false}; ///< its own items count twice

	HolidyDraw holidyDraw;
	HolidyTaskBook holidyTaskBook;
	HolidyMall holidyMall;   ///< packs
	HolidyMall CurrencyMall; ///< tickets for the turntable
	bool IsLook = false;     ///< the player has opened it

	SAVED(holidyDraw, holidyTaskBook, holidyMall, CurrencyMall)

	static void Switch(const Json &switches);
	/// How many arrive of so many that are given.
	static int Arriving(int type, int id, int count);
	static constexpr int ItIsDoubled = 14780; ///< a text

	void Init();
	/// What comes anew with a day or a week.
	void UpdataActivity();
	/// The one that is this shop of holiday_shop_layout_def; null for others.
	HolidyMall *MallOf(int shop);
	/// Whether something of it can be taken.
	bool IsShowRedHint();

	/// What a fight against another player brings besides. `result` is 1 for a win, the place reached at the top
	/// duel, and the stars earned in a museum.
	static void BountyOrderDrop(BountyOrderDropType kind, int result) { ShowBounty(GiveBounty(kind, result)); }
	/// The same in two steps, for a settlement that tells of it when it is closed.
	static Records<PropInfo> GiveBounty(BountyOrderDropType kind, int result);
	static void ShowBounty(const Records<PropInfo> &found);
	/// The row of drop_def for that; 0 for nothing.
	static int BountyID(BountyOrderDropType kind, int result);
};

} // namespace IslandAssassin
