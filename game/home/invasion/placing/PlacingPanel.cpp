/*
 * Fills the side list of things to place and passes the player's taps on to the map's
 * PlacingLayer, which holds the mode and the pending pieces. Created binds the buttons through
 * Bind, and a tap on a tab or on the list's button leads to InitBuildList, which rebuilds the
 * entries by way of the subclass's AddEntries. A tap on an entry opens the piece in the layer,
 * whose SetMode calls Refresh and so brings the list up to date again. PlacePetPanel supplies tabs
 * and entries for pets only.
 */
#include "game/home/invasion/placing/PlacingPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetLanguage.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/guards/GuardTexts.h"
#include "game/home/invasion/placing/PlacingLayer.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/pets/widgets/PetCell.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/save/Records.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/WayOut.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/building_def.h"

#include <algorithm>
#include <utility>

COMPONENT_NAME(PlacePetPanel)
SCREEN(PlacePetPanel, .isMap = true)

static constexpr int NoneOwned = 13542; ///< a text

SCREEN(PlacingPanel, .taps = Screen::Guided)

Global<Ref<PlacingPanel>> PlacingPanel::open;

PlacingLayer &PlacingPanel::Layer() { return *HomePanel::Me->Placing(); }

void PlacingPanel::Refresh() {
	// Callers need not know which of the panels is open, or whether one is: without an active one
	// nothing happens.
	if (open && open->Active()) open->InitBuildList();
}

void PlacingPanel::Created() {
	open = this;
	node->Add<OpenPart>()->close = [this] { return StepBack(); };
	list = At("1/BuildList");
	entries = list->At("Scroll View/Viewport/Content");
	Bind(At("1/Image"), [this] { OnClickPlace(); });
	Bind(At("1/Cancel"), [] { Layer().CancelPlace(); });
	Bind(list->At("Recovery"), [] { Layer().OpenRecoveryModel(); });
	Bind(list->At("Close"), [this] { list->Show(false); });
	Bind(At("1/True"), [this] {
		Layer().TruePlace();
		Confirmed();
	});
	// The handler keeps the panel's name instead of the panel itself, because it closes this panel
	// and then adds it again by name.
	SetLanguage::changed->Add(*this, [panel = node->name] { // its captions stand in its layout
		LoadPanel::ClosePanel(panel);
		LoadPanel::AddPanel(panel);
		Refresh();
	});
	Uncovered::screens->Add(*this, [] { Refresh(); }); // a companion may have been put away or set free
	At("1")->offset.x += ScreenFit::Notch();
	FitList();
}

/// With three rows of tabs a low window has room for one defence, unless the list covers the hero's bars.
void PlacingPanel::FitList() {
	constexpr float LowWindow = 640, Bars = 90;
	constexpr size_t TabsInRow = 3;
	bool covers = Canvas::Size().y < LowWindow && TabNames().size() > TabsInRow;
	// The height is changed by a difference, so this may run only when the answer flips. Without
	// the check, Frame would make the list grow by 90 again and again.
	if (covers == std::exchange(coversBars, covers)) return;
	float more = covers ? Bars : -Bars;
	list->size.y += more;
	// Moving the offset by the pivot's share keeps the lower edge in place, so the list grows
	// upwards. With a pivot of 0.5 it grows by 90 and moves up by 45.
	list->offset.y += more * list->pivot.y;
}

void PlacingPanel::Frame() {
	if (!HomePanel::Me) return LoadPanel::ClosePanel(node);
	FitList();
	NodeRef main = LoadPanel::GetPanelTrans("MainPanel");
	// The panel is kept directly after the main panel. If it stands before it, taking it out moves
	// the main panel down by one, so the main panel's old order is the right target: with this at
	// 2 and main at 4, it goes to 4. From 7 it would go to 5.
	if (main && node->Order() != main->Order() + 1) node->SetOrder(main->Order() + (node->Order() > main->Order()));
}

void PlacingPanel::Bind(NodeRef button, std::function<void()> handler) {
	button->Find<Button>("")->click.Set([this, handler] {
		// Both conditions are checked at the tap and not when the button is bound, as the map may
		// be gone by then or the panel not usable. Handlers can thus use Layer() without a check
		// of their own.
		if (HomePanel::Me && IsUsable()) handler();
	});
}

/// The back key closes the list, drops the piece in hand, asks before it sweeps away what was put up, and ends the
/// taking back of pieces, for which there is no "Cancel".
bool PlacingPanel::StepBack() {
	constexpr int DropsChanges = 8801; // a text
	if (!HomePanel::Me || list->Shown()) return false;
	// One step is undone at a time. With a model in hand and two pieces pending, the first call
	// puts the model away and the next one asks about the pieces.
	if (Layer().DropModel()) return true;
	if (Layer().Now() == PlacingLayer::Recovering) return Layer().CancelPlace(), true;
	if (Layer().Pending().IsEmpty()) return false;
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Word(DropsChanges), [] {
			// The question can outlast the map, so the map is looked for again when the answer
			// comes.
			if (HomePanel::Me) Layer().CancelPlace();
		});
	return true;
}

void PlacingPanel::OnClickPlace() {
	list->Show(!list->Shown());
	// The list opens and closes on its first tab. InitBuildList has to follow the change of
	// visibility, since it adds entries only to a list that is shown.
	ClickTipsID = 1;
	InitTips();
	InitBuildList();
	list->Find<Scroll>("Scroll View")->SetPosition({0, 1});
}

void PlacingPanel::InitTips() {
	int number = 0;
	for (const std::string &name : TabNames()) {
		NodeRef tab = list->At("Tips")->At(AsText(++number));
		tab->Find<Text>("Text")->text = name;
		tab->Get<Image>()->sprite = LoadSprite::GetCommen(number == ClickTipsID ? "BuildTips_2" : "BuildTips_1");
		// The number is captured by value, so each tab keeps its own while the loop counts on. A
		// tap runs InitTips again to repaint all tabs, the one left behind included.
		Bind(tab, [this, number] {
			ClickTipsID = number;
			InitTips();
			InitBuildList();
			list->Find<Scroll>("Scroll View")->SetPosition({0, 1});
		});
	}
}

bool PlacingPanel::MayBePlaced(const std::shared_ptr<Pet> &pet) {
	return HomeGuards::RoleOf(*pet) > HomeGuards::Fighter && HomeGuards::IsFree(*pet) && !Layer().Pending().Holds(pet);
}

void PlacingPanel::InitBuildList() {
	if (!HomePanel::Me) return;
	At("1/True")->Show(Layer().Now() != PlacingLayer::None);
	At("1/Cancel")->Show(Layer().Now() == PlacingLayer::Placing);
	ShowAsReady(list->At("Recovery"), Layer().CanTakeBack());
	Util::RemoveChildren(entries);
	if (list->Shown()) AddEntries();
	bool isAnyFree = std::ranges::any_of(PlayerData::GetPetHouse(), MayBePlaced);
	// This counts what AddEntries has just added, so it must come after it. When there is nothing,
	// the text depends on whether any pet could be placed at all, not just on this tab.
	list->Find<Text>("Null")->text = entries->Count() == 0 ? GuardTexts::WhyNone(isAnyFree) : "";
}

NodeRef PlacingPanel::AddEntry(int name, const std::string &caption, int count, bool isChosen) {
	NodeRef entry = Util::CloneObj(list->At("BuildItem"), entries);
	entry->name = AsText(name);
	entry->Find<Text>("Name")->text = caption;
	entry->Find<Text>("Num")->text = AsText(count);
	auto ground = entry->Find<Image>("Image");
	ground->sprite = LoadSprite::GetCommen(isChosen ? "BuildBG_2" : "BuildBG_1");
	ground->color.a = count != 0; // a tap on what there is none of is answered, too
	entry->Get<Group>()->alpha = count != 0 ? 1 : 0.5f;
	return entry;
}

void PlacingPanel::CloneBuildItem(int BuildID) {
	constexpr int LevelIs = 5903;
	auto &row = *CSV::building_def::Find(BuildID);
	std::string name = Format(Word(LevelIs), DescFormat::GetDesc(row.building_name()), row.building_lvl());
	NodeRef entry = AddEntry(BuildID, name, Layer().Pending().GetBuilNum(BuildID), Layer().Chosen().BuildID == BuildID);
	entry->Find<Image>("Icon")->sprite = LoadSprite::GetBuildIcon(row.res_id());
	Bind(entry->At("Image"), [BuildID] {
		// The count is taken again at the tap, as pieces may have been put down since the entry
		// was made. An entry with a count of 0 is faded but still answers with this text.
		if (Layer().Pending().GetBuilNum(BuildID) <= 0) return Toast(NoneOwned);
		Layer().OpenOperationModel({.BuildID = BuildID});
	});
}

void PlacingPanel::ClonePetItem(const std::shared_ptr<Pet> &pet) {
	if (!MayBePlaced(pet)) return;
	const auto &house = PlayerData::GetPetHouse();
	// The entry is named after the pet's index in the pet house, not after its ID, so two pets
	// with the same ID get different names.
	NodeRef entry = AddEntry(int(std::ranges::find(house, pet) - house.begin()), PetTexts::Name(pet->ID), 1,
	                         Layer().Chosen().pet == pet);
	ShowPetIcon(entry->At("Icon"), *pet);
	entry->At("Icon/ArrayTag")->Show(pet->ProjectionDataDic->Contains(KeyOf(PetProjectionType::航海日志)));
	entry->At("Icon/OutTag")->Show(pet->ProjectionDataDic->Contains(KeyOf(PetProjectionType::外出布阵)));
	Bind(entry->At("Image"), [pet] { Layer().OpenOperationModel({.pet = pet}); });
}

std::vector<std::string> PlacePetPanel::TabNames() const {
	constexpr int Guards = 1762;
	return {Word(Guards), Word(Words::AllRounder)};
}

void PlacePetPanel::AddEntries() {
	Records<Pet> pets = PlayerData::GetPetHouse();
	// The tabs count from 1 and show the role one higher: tab 1 shows role 2, tab 2 role 3. The
	// list is a copy, so the pet house itself loses nothing here.
	std::erase_if(pets, [this](auto &pet) { return HomeGuards::RoleOf(*pet) != ClickTipsID + 1; });
	// Hp decides first and attack only between equals: 300 Hp with attack 20 comes before 300 with
	// 15, and both before 200 with 90. Pets equal in both keep the order of the pet house.
	std::ranges::stable_sort(pets, std::greater(),
	                         [](auto &pet) { return std::pair(pet->Hp, PetData::GetPetAtt(*pet, true)); });
	for (const auto &pet : pets) ClonePetItem(pet);
}
