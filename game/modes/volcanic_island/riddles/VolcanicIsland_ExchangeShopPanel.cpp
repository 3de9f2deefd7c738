/*
 * Puts the two shops of one trader behind two tabs of a MerchantView. Init keeps the widget whose
 * table row names both shops and opens the first tab; each press on a tab sets up the view again
 * through OnClickTopButton. Init has to come before the tabs are of use, since the row is looked
 * up by widgetID, which is 0 until then.
 */
#include "game/modes/volcanic_island/riddles/VolcanicIsland_ExchangeShopPanel.h"

#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Screen.h"
#include "tables/part_respond_event_def.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_ExchangeShopPanel)
SCREEN(VolcanicIsland_ExchangeShopPanel, .world = Screen::SlowAsMenu)

void VolcanicIsland_ExchangeShopPanel::Created() {
	MerchantView::Created();
	OnClick("TopButton/NewMap", [this] { OnClickTopButton(true); });
	OnClick("TopButton/Normal", [this] { OnClickTopButton(false); });
}

void VolcanicIsland_ExchangeShopPanel::Init(int widgetID) {
	constexpr int TraderMet = 122;
	this->widgetID = widgetID;
	OnClickTopButton(true);
	// The exchange sets the flag and yields its old value, so the task is told only if the flag
	// was not yet set.
	if (!std::exchange(VolcanicIsland::Instance->activeEnergyBall, true))
		TaskbarModule::UpdateTaskbarState_Type122_N(TraderMet);
}

void VolcanicIsland_ExchangeShopPanel::OnClickTopButton(bool isNewMap) {
	enum : int { ForTheIsland = 12521, ForHome }; // both come into the same bag
	constexpr int MostAtOnce = 100'000'000;
	auto *row = CSV::part_respond_event_def::Get(widgetID);
	if (!row) return LoadPanel::ClosePanel(node);
	PutTab(At("TopButton/NewMap"), Word(ForTheIsland), isNewMap);
	PutTab(At("TopButton/Normal"), Word(ForHome), !isNewMap);
	// Both shop lists of the row need a first entry, as it is read unchecked. The purchases are
	// kept by widget id alone, so both tabs use the same record.
	MerchantView::Init(DescFormat::GetDesc(row->name()),
	                   {.ShopID = (isNewMap ? row->type_para4() : row->type_para5())[0],
	                    .ShopBuyTimes = &VolcanicIsland::Instance->shopBuyTimes[AsText(widgetID)],
	                    .mostAtOnce = MostAtOnce,
	                    .isForGood = true});
}

void VolcanicIsland_ExchangeShopPanel::Exchanged(const Merchant::Row &offer) {
	if (auto *row = CSV::part_respond_event_def::Get(widgetID))
		TalkingDataMoudle::GameMonitorByKeyValuePair(
		    "火山岛", DescFormat::GetDesc(row->name()) + "_商店兑换",
		    PropModule::GetPropName(offer.reward_auxiliary_type(), offer.reward_auxiliary_id()));
}

} // namespace VolcanicIsland
