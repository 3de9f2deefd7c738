#pragma once

#include "game/modes/festivals/FestivalModule.h"
#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class holiday_def;
}

/// The screen of the festival that is on, with a tab for each of its shops and activities. The pages below the tabs are
/// parts of it with classes of their own.
class FestivalPanel : public Dialog<FestivalPanel, ShopView> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

	/// Shows that shop or activity.
	void Init(FestivalActivitiesType type, int ShopID);
	/// The first tab of that kind. For shops the tag is the shop's own in holiday_def, for activities their kind; 0
	/// takes any.
	void InitTag(FestivalActivitiesType type, int tagID);
	/// Shows the present tab anew.
	void ResetUI() { Init(ShowShopType, ShowShopID); }
	int Holiday() const { return holiday; }

	/// Tells what is in a reward that cannot be taken yet, a row of drop_def.
	static void ShowRewards(int dropID, const std::string &hint);

private:
	void InitTips();
	void ShowTime();
	void AddTab(FestivalActivitiesType type, int id, std::string name, bool hasNews);

	int holiday = 0;
	const CSV::holiday_def *holiday_Def = nullptr;
	FestivalActivitiesType ShowShopType = FestivalActivitiesType::商店;
	int ShowShopID = 0, TimeShowType = 0;
};
