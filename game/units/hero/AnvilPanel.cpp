/*
 * Lists the pieces of smelter_make_def on the left and describes the chosen one on the right.
 * ClickEquipID links the two halves: building the list gives it a default, a tap changes it, and
 * both the description and the forging read it. Forging spends one of the makes counted in the
 * furnace's saved progress and puts the piece among the player's things.
 */
#include "game/units/hero/AnvilPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PieceNames.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/AttribRows.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Attributes.h"
#include "game/world/places/ProgressInfo.h"
#include "game/world/places/workdesk/MeltingFurnacePanel.h"
#include "tables/role_attribute_def.h"
#include "tables/smelter_make_def.h"

COMPONENT_NAME(AnvilPanel)
SCREEN(AnvilPanel, .taps = Screen::Guided)

using PropType::Equipment;

// A reference into the player's progress, so the decrement in OnClickMake changes the saved count
// itself.
static MeltingCastingInfo &Furnace() { return PlayerData::Me->progressInfo->MeltingCasting; }

void AnvilPanel::Created() {
	OnClick("Button/GoTo", &AnvilPanel::OnClickGoTo);
	OnClick("Button/Make", &AnvilPanel::OnClickMake);
	OnClick("Ret", &AnvilPanel::OnClose);
}

void AnvilPanel::FirstFrame() {
	SetText("Button/GoTo/Text", Word(1021));
	// EnergyNum counts tenths of a percent: 755 is shown as 75.5%. The division is done in float
	// to keep that last digit.
	SetText("Button/GoTo/Hint", Word(1010) + AsText(float(Furnace().EnergyNum) / 10) + "%");
	SetText("Button/Make/Text", Word(1020));
	ShowCount();
	Init();
}

// Called again after each forging, as both the number and the look of the button depend on the
// count.
void AnvilPanel::ShowCount() {
	SetText("Button/Make/Hint", Word(1012) + AsText(Furnace().CanMakeEquipNum));
	ShowAsReady(At("Button/Make"), Furnace().CanMakeEquipNum > 0);
}

void AnvilPanel::Init() {
	SetText("Title", Word(1009));
	InitLeft();
	InitRight();
}

void AnvilPanel::InitLeft() {
	for (const auto &row : CSV::smelter_make_def::ms_table) {
		// The first row becomes the choice when there is none yet. This has to come before
		// CloneItem, which compares with ClickEquipID to pick the frame.
		if (ClickEquipID == 0) ClickEquipID = row.equipment_id();
		CloneItem(row.equipment_id());
	}
}

/// The frame of an entry, plain or chosen.
static void FramePiece(NodeRef entry, bool chosen) {
	entry->Find<Image>("Image")->sprite = LoadSprite::GetCommen(chosen ? "ExClick_2" : "ExClick_1");
}

void AnvilPanel::CloneItem(int EquipID) {
	NodeRef entry = PanelUtil::CloneObj(At("PropItem"), At("Left/Viewport/Content"));
	// The ID serves as the node's name, by which OnClickPropItem finds the entry again.
	entry->name = AsText(EquipID);
	entry->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(Equipment, EquipID);
	entry->Find<Text>("Name")->text = PieceNames::WithStars(EquipID);
	entry->Find<Text>("Type")->text = Word(Words::Kind) + PropModule::GetPropTypeDesc(Equipment);
	FramePiece(entry, EquipID == ClickEquipID);
	entry->Find<Button>("Image")->click.Add([this, EquipID] { OnClickPropItem(EquipID); });
}

void AnvilPanel::OnClickPropItem(int EquipID) {
	NodeRef list = At("Left/Viewport/Content");
	// The old entry must be reset before ClickEquipID changes, since that is the only record of
	// which one was framed.
	FramePiece(list->At(AsText(ClickEquipID)), false);
	ClickEquipID = EquipID;
	FramePiece(list->At(AsText(ClickEquipID)), true);
	InitRight();
}

void AnvilPanel::InitRight() {
	std::string desc;
	for (int id = Attributes::Hp; id <= Attributes::HomeVision; id++) {
		float value = PropModule::GetEquipAttrib(ClickEquipID, id);
		auto *attribute = CSV::role_attribute_def::Find(id);
		// Attributes that the piece does not raise, and IDs without a row in the table, get no
		// line.
		if (value > 0 && attribute)
			desc +=
			    Format("{0}  {1}\n", DescFormat::GetDesc(attribute->attribute_name()), InRed(AttributeGain(id, value)));
	}
	desc += "----------------------------\n" + PropModule::GetPropDesc(Equipment, ClickEquipID);
	SetText("Right/Scroll View/Viewport/Content/Text", std::move(desc));
	Find<Scroll>("Right/Scroll View")->SetPosition({0, 1});
}

void AnvilPanel::OnClickMake() {
	// The count is checked here whatever the button looks like. With 0 left the press only shows a
	// message; with 1 left it forges and leaves 0.
	if (Furnace().CanMakeEquipNum < 1 || ClickEquipID == 0) return Toast(1024);
	Furnace().CanMakeEquipNum--;
	DropModule::AddDropProp(Equipment, ClickEquipID, 1, DropPropWay::其他);
	TaskbarModule::UpdateTaskbarState_Type3(Equipment, ClickEquipID, 1);
	TaskbarModule::UpdateTaskbarState_Type67(ClickEquipID);
	ShowCount();
	Toast(1026);
}

void AnvilPanel::OnClickGoTo() {
	Open<MeltingFurnacePanel>();
	LoadPanel::ClosePanel(node);
}

void AnvilPanel::OnClose() { LoadPanel::ClosePanel(node); }
