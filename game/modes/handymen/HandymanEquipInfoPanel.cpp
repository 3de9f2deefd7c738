/*
 * Describes one piece of gear and offers the buttons that suit the way it was opened: a mere look,
 * a choice for a helper's slot, or a piece already worn. Init keeps the helper, the slot and the
 * tags, and the button handlers work from these. Whatever changes the gear ends in Changed, which
 * refreshes the helper list and closes the panel.
 */
#include "game/modes/handymen/HandymanEquipInfoPanel.h"

#include "engine/base/Texts.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/handymen/roster/GearCell.h"
#include "game/modes/handymen/roster/HandymanEquipSynthesizesPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "tables/partner_def.h"
#include "tables/partner_equipment_def.h"

COMPONENT_NAME(HandymanEquipInfoPanel)
SCREEN(HandymanEquipInfoPanel, .taps = Screen::Guided)

void HandymanEquipInfoPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Buttons/True", [this] { OnClickTrueBtn(); });
	OnClick("Buttons/Unload", [this] { OnClickUnload(); });
	OnClick("Buttons/Synthesize", [this] { OnClickSynthesize(); });
}

// A look needs no helper; the tags still keep their three-part form, because Wearer splits them.
void HandymanEquipInfoPanel::Show(int equipID) {
	if (auto panel = Open<HandymanEquipInfoPanel>()) panel->Init(Preview, nullptr, 0, "0_0_0", equipID);
}

void HandymanEquipInfoPanel::Init(int IntoType, std::shared_ptr<Handyman> handyman, int slot, const std::string &tags,
                                  int equipID) {
	FuntionType = IntoType;
	ThisHandyman = std::move(handyman);
	EquipIndex = slot;
	EquipTags = tags;
	EquipID = equipID;
	auto *piece = CSV::partner_equipment_def::Get(equipID);
	if (!piece) return LoadPanel::ClosePanel(node);
	bool isOfScientists = HandyManModule::FirstAbility(equipID) == HandymanAbilities::FirstScience;
	SetText("Title", Word(HandyManModule::NameOfAll(isOfScientists)));
	Find<GearCell>("Cell")->Show(equipID);
	SetText("Name", DescFormat::GetDesc(piece->name()));
	SetText("Desc", DescFormat::GetDesc(piece->desc()) + Wearer());
	ShowAbilities(At("Attrib"), HandyManModule::FirstAbility(equipID),
	              [&](int id) { return AsText(HandyManModule::GetHandyManEquipAttrib(equipID, id)); });
	At("Buttons/True")->Show(FuntionType != Worn);
	At("Buttons/Unload")->Show(FuntionType == Worn);
	// A piece whose upgrade_id is 0 cannot be combined further, so it gets no button.
	At("Buttons/Synthesize")->Show(FuntionType == Worn && piece->upgrade_id() != 0);
}

/// Whoever gives it to one helper takes it from another.
std::string HandymanEquipInfoPanel::Wearer() const {
	// The first part of the tags is the wearer: "7_3_40" names helper 7. A worn piece needs no
	// such line, since the list it was opened from already shows whose it is.
	enum : int { HasItNow = 15980 };
	auto *owner = FuntionType == Worn ? nullptr : CSV::partner_def::Find(ToInt(Split(EquipTags, "_")[0]));
	return owner ? "\n" + Format(Word(HasItNow), DescFormat::GetDesc(owner->name())) : "";
}

void HandymanEquipInfoPanel::OnClickTrueBtn() {
	enum : int { InUse = 345 };
	if (FuntionType == Preview || !ThisHandyman) return LoadPanel::ClosePanel(node);
	auto tag = Split(EquipTags, "_"); // whose it is, where, and what
	auto owner = HandyManModule::GetHandymanByID(ToInt(tag[0]));
	// If the wearer is in the roster, the piece is named by his slot; otherwise by its own id.
	// With "7_3_40" that is slot 3 of helper 7.
	bool isOn = owner && tag.size() > 1 ? HandyManModule::PutOn(*ThisHandyman, EquipIndex, *owner, ToInt(tag[1]))
	                                    : HandyManModule::PutOn(*ThisHandyman, EquipIndex, EquipID);
	// The list of pieces closes even if nothing could be put on.
	LoadPanel::ClosePanel("HandymanEquipPanel");
	if (isOn) return Changed(InUse);
	LoadPanel::ClosePanel(node);
}

void HandymanEquipInfoPanel::OnClickUnload() {
	enum : int { TakenOff = 1557 };
	// Needs a helper. The button is shown for worn pieces only, and HandymanListPanel passes one
	// along with these.
	HandyManModule::TakeOff(*ThisHandyman, EquipIndex);
	Changed(TakenOff);
}

void HandymanEquipInfoPanel::OnClickSynthesize() {
	LoadPanel::ClosePanel(node);
	if (auto panel = Open<HandymanEquipSynthesizesPanel>()) panel->Init(ThisHandyman, EquipID, EquipIndex);
}

// The list may not be open, so it is refreshed only if it is there.
void HandymanEquipInfoPanel::Changed(int word) {
	if (HandymanListPanel::Me) HandymanListPanel::Me->InitRight();
	Toast(word);
	LoadPanel::ClosePanel(node);
}
