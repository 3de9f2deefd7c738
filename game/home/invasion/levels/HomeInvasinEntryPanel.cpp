/*
 * Lets the player page through the maps, pick a level of the one in view, and set off to defend
 * it. ClickMapID and ClickLvID hold the choice, and 0 means not chosen yet. Init settles the map
 * and draws the pages, InitRight settles the level and fills both level lists, and InitLvInfo and
 * InitDrop draw what depends on the level. A change of map clears the level, so that InitRight
 * picks one belonging to the new map.
 */
#include "game/home/invasion/levels/HomeInvasinEntryPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/InvasionLvHintPanel.h"
#include "game/home/invasion/levels/InvasionUnLockPanel.h"
#include "game/home/invasion/levels/LevelList.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/InvasionSpoils.h"
#include "game/items/DropTables.h"
#include "game/items/PropInfo.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/Records.h"
#include "game/shop/ShopModule.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/NowScrollItemTips.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_map.h"

#include <climits>

COMPONENT_NAME(HomeInvasinEntryPanel)

namespace {

enum { Defend = 1778, WonIs = 1788, PlaceIs, MoreWithStars = 1821 };
constexpr const char *Pager = "Left/Scroll View", *Pages = "Left/Scroll View/Viewport/Content";

/// In percent.
int ShareWon(int MapID) {
	// A map with no maximum counts as 0 percent, which avoids a division by zero. The fraction is
	// cut off, so 37 of 40, or 92.5, shows as 92.
	int whole = HomeInvasionModule::GetMapMaxValue(MapID);
	return whole > 0 ? Truncate(float(HomeInvasionModule::GetHomeExploreVaule(MapID)) / float(whole) * 100) : 0;
}

/// The open one of which the least is won, else the first.
int MapToBeginWith() {
	int best = 0;
	// Closed maps rank last. With shares of 40, 10 and 10 on open maps the second is taken, since
	// a tie does not replace the earlier one; if all are closed, the first in the table stays.
	auto rank = [](int id) { return HomeInvasionModule::IsMapOpen(id) ? ShareWon(id) : INT_MAX; };
	for (auto &map : CSV::animal_attack_map::ms_table)
		if (best == 0 || rank(map.id()) < rank(best)) best = map.id();
	return best;
}

} // namespace

bool HomeInvasinEntryPanel::PushMultipleGift() { return NoviceBenefit::PushMultipleGift(std::vector{32, 33, 35}, {}); }

void HomeInvasinEntryPanel::Created() {
	InvasionDialog::Created();
	UpdateChains::dateChanged->Add(*this, [this] {
		auto *level = CSV::animal_attack_level::Find(ClickLvID);
		bool isFestive = level && level->show_type() == LevelList::Festive;
		// A level of a festival other than the present one is dropped. The 0 makes InitRight
		// choose again, while an ordinary level stays chosen.
		if (isFestive && level->show_type_para() != ActivitiesModule::GetHappenHolidy()) ClickLvID = 0; // it is over
		InitRight();
	});
	Uncovered::screens->Add(*this, [this] { // what doubles the rewards may have been bought
		// Before the first Init no map is chosen, and InitDrop needs the table row of one.
		if (ClickMapID > 0) InitDrop();
	});
	OnClick("Right/TrueBtn", &HomeInvasinEntryPanel::OnClickTrueBtn);
	At("PushBtn")->Show(ShopModule::HasStore());
	OnClick("PushBtn", [] { NoviceBenefit::SayIfNone(PushMultipleGift()); });
	for (auto [button, page] :
	     {std::pair{"HelpBtn", InvasionLvHintPanel::Talents}, {"DefendHelpBtn", InvasionLvHintPanel::Monsters}})
		OnClick(button, [this, page = page] {
			if (auto help = Open<InvasionLvHintPanel>()) help->Init(ClickLvID, page);
		});
	auto pager = Find<NowScrollItemTips>(Pager);
	// A page's name is its map's ID, as InitLeft wrote it, so renaming the pages would break this
	// lookup.
	pager->getScrollItemTips = [this](int page) { ChooseMap(ToInt(At(Pages)->Child(page)->name)); };
	pager->before = At("Left/Previous");
	pager->next = At("Left/Next");
	OnClick("Left/Previous", [pager] { pager->ClickLift(); });
	OnClick("Left/Next", [pager] { pager->ClickRight(); });
	for (const char *list : {"Right/Lv", "Right/Activity"})
		Find<LevelList>(list)->chosen = [this](int Lv) {
			// Only the marks and texts change here; the lists themselves need not be built again.
			ClickLvID = Lv;
			InitLvInfo();
		};
}

void HomeInvasinEntryPanel::Init() {
	// Applies to the first drawing alone. Later calls, such as the one after an unlock, keep the
	// player's map.
	if (ClickMapID == 0) ClickMapID = MapToBeginWith();
	InitLeft();
	InitRight();
}

void HomeInvasinEntryPanel::InitLeft() {
	NodeRef pages = At(Pages);
	Util::RemoveChildren(pages);
	for (auto &map : CSV::animal_attack_map::ms_table) {
		NodeRef item = Util::CloneObj(At("Left/Item"), pages);
		item->name = AsText(map.id());
		item->Get<Image>()->sprite = LoadSprite::GetHomeInvasionMapView(map.map_res());
		// Closed maps get a page too, under a lock, since tapping one is how the player learns its
		// terms.
		item->At("Lock")->Show(!HomeInvasionModule::IsMapOpen(map.id()));
		item->Find<Button>("")->click.Set([this, id = map.id()] { OnClickMapItem(id); });
	}
	// Turns the page's place into a scroll position from 0 to 1: the third of five pages gives 2 /
	// 4 = 0.5. A single page is left out, as it would divide by zero.
	if (NodeRef shown = pages->Child(AsText(ClickMapID)); shown && pages->Count() > 1)
		Find<NowScrollItemTips>(Pager)->Settargethorizontal(float(shown->Order()) / float(pages->Count() - 1));
}

void HomeInvasinEntryPanel::InitRight() {
	auto *map = CSV::animal_attack_map::Find(ClickMapID);
	if (!map) return;
	SetText("Left/MapName", Word(PlaceIs) + DescFormat::GetDesc(map->map_name()));
	SetText("Left/MapVaule",
	        Format("{0}{1}% <size=16>{2}</size>", Word(WonIs), ShareWon(ClickMapID), InRed(Word(MoreWithStars))));
	auto festive = Find<LevelList>("Right/Activity"), ordinary = Find<LevelList>("Right/Lv");
	int lastFestive = festive->Show(ClickMapID, LevelList::Festive, ActivitiesModule::GetHappenHolidy()),
	    last = ordinary->Show(ClickMapID, LevelList::Ordinary, 0);
	festive->node->Show(!festive->IsEmpty());
	// Applies only when no level is chosen: what the festive list returned goes first, then the
	// ordinary one, and the map's first level if both gave 0.
	if (ClickLvID == 0) ClickLvID = lastFestive ? lastFestive : last ? last : map->level_id()[0];
	ordinary->ScrollTo(ClickLvID);
	InitLvInfo();
}

void HomeInvasinEntryPanel::InitLvInfo() {
	// The chosen level may stand in either list, so both are told, which also clears the mark in
	// the one it has left.
	for (const char *list : {"Right/Lv", "Right/Activity"}) Find<LevelList>(list)->Mark(ClickLvID);
	SetText("Left/Desc", InvasionTexts::LevelDesc(ClickLvID));
	bool isLocked = !HomeInvasionModule::IsMapOpen(ClickMapID);
	SetText("Right/TrueBtn/Text", Word(isLocked ? Words::Unlock : int(Defend)));
	// On a closed map the button looks ready as well, because it then leads to the unlock terms
	// instead of the fight.
	ShowAsReady(At("Right/TrueBtn"), isLocked || CanStart());
	InitDrop();
}

void HomeInvasinEntryPanel::InitDrop() {
	Records<PropInfo> drops;
	// The map's special items go in first, those with a count of 0 left out; the level's prospects
	// are then merged into the same list.
	for (int id : CSV::animal_attack_map::Find(ClickMapID)->special_items_id())
		if (int count = HomeInvasionModule::SpecialDropNum(ClickMapID, id); count > 0)
			drops.push_back(PropModule::CreatProp(HomeInvasionModule::SpecialItem, id, count));
	if (auto *level = CSV::animal_attack_level::Find(ClickLvID))
		for (const auto &item : InvasionSpoils::Prospects(*level)) DropTables::Merge(drops, *item);
	Find<RewardList>("Left/Drop")->Show(drops);
}

void HomeInvasinEntryPanel::ChooseMap(int MapID) {
	// Stores the new map and compares the old one in one step. Choosing the map already in view
	// returns here, so its level is not reset.
	if (std::exchange(ClickMapID, MapID) == MapID) return;
	ClickLvID = 0;
	InitRight();
}

void HomeInvasinEntryPanel::OnClickMapItem(int MapID) {
	if (HomeInvasionModule::IsMapOpen(MapID)) return ChooseMap(MapID);
	if (auto terms = Open<InvasionUnLockPanel>()) terms->InitMap(MapID);
}

bool HomeInvasinEntryPanel::CanStart() const {
	return HomeInvasionModule::IsMapOpen(ClickMapID) && HomeInvasionModule::IsLevelOpen(ClickLvID);
}

void HomeInvasinEntryPanel::OnClickTrueBtn() {
	if (!HomeInvasionModule::IsMapOpen(ClickMapID)) return OnClickMapItem(ClickMapID); // it tells what opens the place
	// The same test that decides how the button looks; a closed level on an open map does nothing
	// when pressed.
	if (!CanStart()) return;
	HomeInvasionModule::Choose(ClickMapID, ClickLvID);
	MapJumpModule::MapJump(MapIds::InvadedHome, true);
	OnClose();
}
