/*
 * Lists the expedition maps whose conditions are met and sends the player to one, on foot or by a
 * quick trip. InitList clones one entry for each such map and keeps it in mapDic; Frame then
 * refreshes the counts and buttons from the map's saved data, so a change of mode or of tries
 * needs no redraw of its own. The mode set by the MoppingUp button decides what a tap does, and
 * the tap handlers check stars and tries again themselves before anything opens.
 */
#include "game/modes/expedition/OutMapListPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/expedition/OutChoosePetPanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/OutMapFinishPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/pets/widgets/PetCell.h"
#include "game/save/FileSaveData.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/scenes/EventDispCondition.h"
#include "tables/survive_instance_def.h"

COMPONENT_NAME(OutMapListPanel)
SCREEN(OutMapListPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

namespace {

constexpr int AllStars = 3; ///< a quick trip takes them
enum : int { Expeditions = 2514, Hint = 2544, QuickTrip = 2693, ExploreFirst = 2697, VIPHint = 2708, NeedsVIP = 2709 };

bool IsListed(const CSV::survive_instance_def &map) {
	// A chapter of -1 keeps a map off the list, whatever its conditions say.
	return map.chapter() != -1 &&
	       EventDispCondition::ConditionIsFinish(
	           map.disp_condition(), map.disp_condition_para1(), map.disp_condition_para2(), map.disp_condition_para3(),
	           map.disp_condition_para4(), map.disp_condition_para5(), map.disp_condition_type());
}

} // namespace

void OutMapListPanel::Created() {
	SetText("Title", Word(Expeditions));
	SetText("Hint", Word(Hint));
	SetText("VIPHint", Word(VIPHint));
	SetText("MoppingUp/Text", Word(QuickTrip));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("MoppingUp", &OutMapListPanel::OnClickMoppingUpBtn);
	InitList();
}

// The entries have to be there before the two parts are shown or hidden, since that looks for
// FirstMap among them.
void OutMapListPanel::InitList() {
	for (const auto &map : CSV::survive_instance_def::ms_table)
		if (IsListed(map)) AddItem(map.id());
	// Both are about the winter, to which the way opens later than to the woods.
	for (const char *part : {"MoppingUp", "VIPHint"}) At(part)->Show(mapDic.Contains(MapEntry::FirstMap));
}

// The id has to be a row of the table, as it is when it comes from InitList: the row is used
// without a check.
void OutMapListPanel::AddItem(int mapID) {
	const auto &map = *CSV::survive_instance_def::Find(mapID);
	NodeRef item = PanelUtil::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
	item->name = AsText(mapID);
	item->Find<Image>("Icon")->sprite = LoadSprite::GetNewMapRes("MapIcon_" + AsText(mapID));
	item->Find<Text>("Name")->text = DescFormat::GetDesc(map.name());
	item->Find<Text>("Desc")->text = DescFormat::GetDesc(map.desc());
	item->Find<Text>("GoBtn/Text")->text = Word(Words::GoThere);
	item->At("Stars")->Show(!OutMapUtil::IsKept(mapID));
	ShowStars(item->At("Stars"), OutMapUtil::GetOutMapData(mapID)->Explorability);
	auto bind = [&](std::string_view path, void (OutMapListPanel::*act)(int)) {
		// The id and the handler are captured by value, because the buttons outlive this call.
		item->Find<Button>(path)->click.Add([=, this] { (this->*act)(mapID); });
	};
	bind("", &OutMapListPanel::OnClickMoppingUp);
	bind("GoBtn", &OutMapListPanel::OnClickGo);
	bind("Help", &OutMapListPanel::OnClickHelp);
	mapDic.Add(mapID, item);
}

void OutMapListPanel::Frame() {
	for (const auto &[mapID, item] : mapDic) {
		auto map = OutMapUtil::GetOutMapData(mapID);
		// Stars matter for quick trips alone: with 2 of 3 the button is not ready in that mode,
		// but it is when walking, as long as tries are left.
		bool isKnown = !IsQuickTrip(mapID) || map->Explorability >= AllStars;
		item->Find<Text>("Count")->text = MapEntry::CountText(*map);
		ShowAsReady(item->At("GoBtn"), isKnown && !MapEntry::IsUsedUp(*map));
	}
}

/// A map that is kept has no stars, and so no quick trip: he always walks there.
bool OutMapListPanel::IsQuickTrip(int mapID) const { return mapListType == MoppingUp && !OutMapUtil::IsKept(mapID); }

void OutMapListPanel::OnClickMoppingUpBtn() {
	// Just the mark is set here; Frame reads the mode and adjusts the buttons.
	mapListType = mapListType == Normal ? MoppingUp : Normal;
	At("MoppingUp/Mark")->Show(mapListType == MoppingUp);
}

void OutMapListPanel::OnClickMoppingUp(int mapID) {
	// A tap on the entry itself does nothing while the player walks; then GoBtn is the way in.
	if (!IsQuickTrip(mapID)) return;
	auto map = OutMapUtil::GetOutMapData(mapID);
	// Stars come before tries, so a map that lacks both is reported as unexplored.
	if (map->Explorability < AllStars) return Toast(ExploreFirst);
	if (MapEntry::IsUsedUp(*map)) return Toast(Words::TriesUsedUp);
	if (auto end = Open<NewMap_2::OutMapFinishPanel>()) end->Init_MoppingUp(mapID);
}

void OutMapListPanel::OnClickGo(int mapID) {
	if (IsQuickTrip(mapID)) return OnClickMoppingUp(mapID);
	if (MapEntry::IsUsedUp(*OutMapUtil::GetOutMapData(mapID))) {
		Toast(Words::NoTriesLeft);
		// The offer follows the message, and whoever has bought VIP gets the message alone.
		if (!FileSaveData::Me->GProperty.Vip.IsBuyVIP) OfferVIP();
		return;
	}
	MapEntry::Prepare(mapID);
	// The first map asks for companions before setting out; the others set out at once. Either way
	// the list closes afterwards.
	if (mapID != MapEntry::FirstMap)
		MapEntry::SetOut(mapID);
	else if (auto company = Open<OutChoosePetPanel>())
		company->Init(mapID, ScenarioType::新副本);
	LoadPanel::ClosePanel(node);
}

void OutMapListPanel::OfferVIP() {
	// The shop opens on consent; no action is passed for Cancel.
	if (auto offer = Open<SmallHintPanel>())
		offer->Init_2(Word(Words::Note), Word(NeedsVIP), Word(Words::GoThere), Word(Words::Cancel), [] {
			if (auto mall = Open<ShopPanel>()) mall->Init(1, 2, 0);
		});
}

void OutMapListPanel::OnClickHelp(int mapID) {
	if (auto help = Open<ShowHintInfoPanel>())
		help->Init(Word(Words::Note), DescFormat::GetDesc(CSV::survive_instance_def::Find(mapID)->tips()), false,
		           Align::MiddleLeft, true);
}
