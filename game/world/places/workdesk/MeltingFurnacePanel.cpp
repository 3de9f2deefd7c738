/*
 * Shows the furnace's gauges and, in AddEquipUI, the pieces of the backpack that can be melted.
 * Opening the list empties the choice and builds one entry per piece; a click on an entry toggles
 * it in ClickPropList and recomputes the preview with Furnace::After. Make passes the choice to
 * Furnace::Melt, which changes the state. The gauges do not refresh by themselves, so what changes
 * the furnace here must call ShowGauges afterwards.
 */
#include "game/world/places/workdesk/MeltingFurnacePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/Backpack.h"
#include "game/items/PieceNames.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/hero/AnvilPanel.h"
#include "game/world/places/workdesk/Furnace.h"

#include <algorithm>

COMPONENT_NAME(MeltingFurnacePanel)

namespace {

const std::string List = "AddEquipUI/Scroll View/Viewport/Content";
enum : int {
	Energy = 1010,
	Fuel = 1011,
	CanForge = 1012,
	UsesTimber = 1015,
	TooLittleFuel = 1023,
	Melted = 1027,
	NothingChosen = 1028
};

// Divides as a double so that the tenth is kept: 375 stands for 37.5 percent.
std::string Percent(int tenths) { return AsText(double(tenths) / 10) + "%"; }

} // namespace

void MeltingFurnacePanel::Created() {
	ClosesOn({"Ret"});
	OnClick("GoTo", [this] {
		Open<AnvilPanel>();
		Close();
	});
	OnClick("AddFuel", [this] {
		Furnace::AddFuel();
		ShowGauges();
	});
	OnClick("AddEquip", [this] { OnClickAddEquipBtn(); });
	OnClick("AddEquipUI/Make", [this] { OnClickMake(); });
	OnClick("AddEquipUI/Ret", [this] { At("AddEquipUI")->Show(false); });
	SetText("AddFuel/Hint", Format(Word(UsesTimber), Furnace::Timber().count));
	ShowGauges();
}

void MeltingFurnacePanel::ShowGauges() {
	const MeltingCastingInfo &state = Furnace::State();
	auto show = [this](const std::string &gauge, int word, int tenths) {
		SetText(gauge + "/Title", Word(word) + Percent(tenths));
		// Fuel may exceed Full, as timber is burnt whole; at 1150 the title tells 115 percent
		// while the bar stops at 1.
		Find<Image>(gauge + "/Image")->fill.amount = std::clamp(float(tenths) / Furnace::Full, 0.f, 1.f);
	};
	show("Energy", Energy, state.EnergyNum);
	show("Fuel", Fuel, state.Fuel);
	SetText("GoTo/Hint", Word(CanForge) + AsText(state.CanMakeEquipNum));
	ShowAsReady(At("AddFuel"), state.Fuel < Furnace::Full);
}

void MeltingFurnacePanel::OnClickAddEquipBtn() {
	ClickPropList.clear();
	At("AddEquipUI")->Show(true);
	// The entries of an earlier opening go first; the new ones are named by their index in the bag
	// and would share paths with them.
	DeleteNoUsePanel::DeleteChild(At(List), "");
	const Records<PropInfo> &bag = PlayerData::GetbackpackInfo()->PropList;
	for (int index = 0; index < int(bag.size()); index++)
		if (Furnace::CanMelt(*bag[index])) AddEntry(index, bag[index]);
	At("AddEquipUI/Null")->Show(std::ranges::none_of(bag, [](auto &piece) { return Furnace::CanMelt(*piece); }));
	ShowPreview();
}

void MeltingFurnacePanel::AddEntry(int index, const std::shared_ptr<PropInfo> &piece) {
	PanelUtil::CloneObj(At("Item"), At(List))->name = AsText(index);
	std::string entry = List + "/" + AsText(index);
	SetPicture(entry + "/Icon", LoadSprite::GetMaterialSprite(piece->Type, piece->ID));
	SetText(entry + "/Num", AsText(Truncate(Furnace::Condition(*piece) * 100)) + "%");
	SetText(entry + "/Stars", PieceNames::Stars(piece->ID));
	// Holds the piece itself, not its index, because the bag may change while the list is open.
	OnClick(entry, [this, entry, piece] {
		// erase counts what it removed: 0 means the piece was not chosen, so this click chooses
		// it; 1 means it has just been taken out. Pieces are told apart by pointer, so two with
		// the same ID stay separate.
		bool isChosen = std::erase(ClickPropList, piece) == 0;
		if (isChosen) ClickPropList.push_back(piece);
		At(entry + "/Check")->Show(isChosen);
		ShowPreview();
	});
}

void MeltingFurnacePanel::ShowPreview() {
	MeltingCastingInfo now = Furnace::State(), after = Furnace::After(ClickPropList);
	auto line = [](int word, const std::string &from, const std::string &to) {
		return Word(word) + from + "  →  " + to;
	};
	// Fuel below 0 is what Melt would refuse; the text then shows a warning in place of the
	// percentage.
	ShowAsReady(At("AddEquipUI/Make"), !ClickPropList.empty() && after.Fuel >= 0);
	std::string fuelLeft = after.Fuel < 0 ? InRed(Word(TooLittleFuel)) : Percent(after.Fuel);
	SetText("AddEquipUI/Desc", Join({line(Fuel, Percent(now.Fuel), fuelLeft),
	                                 line(Energy, Percent(now.EnergyNum), Percent(after.EnergyNum)),
	                                 line(CanForge, AsText(now.CanMakeEquipNum), AsText(after.CanMakeEquipNum))},
	                                "\n"));
}

void MeltingFurnacePanel::OnClickMake() {
	// What broke elsewhere may have been replaced from the bag.
	std::erase_if(ClickPropList,
	              [](auto &piece) { return !std::ranges::count(PlayerData::GetbackpackInfo()->PropList, piece); });
	if (ClickPropList.empty()) return Toast(NothingChosen);
	// A refusal leaves the list and the choice as they are, so that pieces can be taken out again.
	if (!Furnace::Melt(ClickPropList)) return Toast(TooLittleFuel);
	At("AddEquipUI")->Show(false);
	ShowGauges();
	Toast(Melted);
}
