/*
 * Fills a dialog about one pet, either with a text on home defence or with a list of skill rows
 * cloned from a template. Init stores the pet and picks the layout, and the private methods then
 * rely on that pet being set. Every row carries its skill's id as its node name, which
 * LabelSwitches reads back to word the switches. A click on a switch rewrites the pet's
 * DisabledSkillIDs and then labels all rows afresh, since one click can affect several. GetValue
 * stands apart and needs no open panel.
 */
#include "game/fight/engine/SkillGroupInfoPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/skills/Skill.h"
#include "game/fight/engine/skills/SkillTexts.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/PetData.h"
#include "tables/group_skill_passivity_def.h"
#include "tables/group_skill_set_def.h"
#include "tables/pet_def.h"

COMPONENT_NAME(SkillGroupInfoPanel)

namespace {

enum { GrowsWithLevel = 2454, OnlyAtHome = 2456, TurnOff = 2730, TurnOn = 2731, FromLevel = 4603 };
enum UnlockTypes { Never = -1, Always = 0 };
constexpr int StaysAtHome = 2; // a type of pet_def
constexpr const char *List = "Type1/Scroll View/Viewport/Content";

} // namespace

void SkillGroupInfoPanel::Created() {
	for (const char *button : {"Type1/Ret", "Type2/Ret", "Type2/True"})
		OnClick(button, &SkillGroupInfoPanel::OnClickClose);
}

void SkillGroupInfoPanel::OnClickClose() { LoadPanel::ClosePanel(node); }

// A null pet or one without a table row leaves both layouts as they were.
void SkillGroupInfoPanel::Init(const std::shared_ptr<Pet> &shown, bool IsShowDisable) {
	pet = shown;
	auto *species = pet ? CSV::pet_def::Get(pet->ID) : nullptr;
	if (!species) return;
	bool staysAtHome = species->type() == StaysAtHome;
	At("Type1")->Show(!staysAtHome);
	At("Type2")->Show(staysAtHome);
	if (staysAtHome)
		ShowDefence(*species);
	else
		ShowSkills(*species, IsShowDisable);
}

void SkillGroupInfoPanel::ShowDefence(const CSV::pet_def &species) {
	SetText("Type2/Title", PetData::GetAIDesc(species.pet_ai_type()));
	SetText("Type2/Desc",
	        DescFormat::GetDesc(species.pet_ai_desc()) + "\n<color='#7A5C3EFF'>" + Word(OnlyAtHome) + "</color>");
	SetText("Type2/True/Text", Word(Words::OK));
}

void SkillGroupInfoPanel::ShowSkills(const CSV::pet_def &species, bool withSwitches) {
	auto *set = CSV::group_skill_set_def::Get(species.group_skill_set());
	if (!set) return;
	SetText("Type1/Title", DescFormat::GetDesc(set->name()));
	// The three lists run in parallel, so an id without a skill is skipped while the others keep
	// their own unlock data.
	for (int i = 0; i < set->skill_id().size(); i++)
		if (const Skill *skill = Skill::Find(set->skill_id()[i]))
			AddRow(*skill, set->skill_unlock_type()[i], set->skill_unlock_type_para()[i], withSwitches);
	// Runs after the loop because it walks the finished rows.
	LabelSwitches();
}

void SkillGroupInfoPanel::AddRow(const Skill &skill, int unlockType, int unlockLevel, bool withSwitch) {
	NodeRef row = PanelUtil::CloneObj(At("Type1/Item"), At(List));
	// LabelSwitches turns this name back into the skill id, so it must stay a plain number.
	row->name = AsText(skill.id);
	row->Find<Text>("Title/Name")->text = skill.Name();
	row->Find<Text>("Desc")->text = Description(skill, unlockType != Never);
	row->Find<Image>("Title/Icon")->sprite = LoadSprite::GetNewFightSkillIcon(skill.row->buff_res());

	auto tips = row->Find<Text>("Title/Tips");
	// Apart from Never and Always, the skill waits for a star level: with unlockLevel 5 the tip
	// shows at StarStrengthenLV 4 and is gone at 5.
	tips->node->Show(unlockType == Never || (unlockType != Always && pet->StarStrengthenLV < unlockLevel));
	tips->text = unlockType == Never ? Word(Words::NotOpenYet) : Format(Word(FromLevel), unlockLevel);
	row->At("Desc/Disable")->Show(withSwitch);
	// The handler keeps a reference to the skill, not a copy, so the skill must outlive the row.
	row->Find<Button>("Desc/Disable")->click.Add([this, &skill] { Switch(skill); });
}

std::string SkillGroupInfoPanel::Description(const Skill &skill, bool isOpen) const {
	float attack = PetData::GetPetAtt(*pet, true);
	auto textOf = [&](const Skill &one) {
		return SkillTexts::GetSinleSkillSetDesc(pet->StarStrengthenLV, one.id, attack);
	};
	// A skill that merely waits for its level still counts as open here and shows its full text.
	std::string text = isOpen ? textOf(skill) : Word(Words::NotOpenYet);
	// Follow-ups are described even when the skill itself is not open.
	for (const Skill *followUp : skill.followUps) text += "\n" + textOf(*followUp);
	if (isOpen && skill.row->is_lv() == 1) text += "\n<color='#114000'>(" + Word(GrowsWithLevel) + ")</color>";
	return text;
}

/// A skill goes off together with its upgrades, and comes on alone.
void SkillGroupInfoPanel::Switch(const Skill &skill) {
	std::vector<int> off = pet->DisabledSkillIDs;
	// A removed id means the skill was off, and nothing else changes. Otherwise the whole chain is
	// added without duplicates: with upgrades 11 and 12, skill 10 turns an empty list into 10, 11,
	// 12, and the next click leaves 11, 12.
	if (std::erase(off, skill.id) == 0)
		for (const Skill *rank = &skill; rank; rank = rank->Expansion())
			if (!Util::ArrayContain(off, rank->id)) off.push_back(rank->id);
	PetData::Change(*pet, [&](Pet &each) { each.DisabledSkillIDs = off; });
	LabelSwitches();
}

// The label names what a click would do, so a disabled skill reads TurnOn.
void SkillGroupInfoPanel::LabelSwitches() {
	for (const NodeRef &row : At(List)->Children())
		row->Find<Text>("Desc/Disable/Text")->text =
		    Word(Util::ArrayContain(pet->DisabledSkillIDs, ToInt(row->name)) ? TurnOn : TurnOff);
}

std::string SkillGroupInfoPanel::GetValue(int UnitLv, int SkillID) {
	auto *row = CSV::group_skill_passivity_def::Get(SkillID);
	if (!row) return "";
	std::string text = Replace(DescFormat::GetDesc(row->desc()), "{a}", AsText(row->trigger_type_rand() / 100));
	CSV::Floats p = row->effect_para();
	// The first parameter of these two names an attribute.
	int first = row->effect_id() == Effects::Raise || row->effect_id() == Effects::Lower ? 1 : 0;
	// The value is a base plus growth per level: parameters 10 and 2 at level 5 give 20. With an
	// attribute in front, as in 3, 10, 2, the same figures sit one place later.
	if (p.size() >= first + 2)
		text =
		    Replace(text, "{b}", AsText(p[first + 1] * float(UnitLv) + p[first]) + (row->is_percent() == 1 ? "%" : ""));
	else if (first == 0 && p.size() == 1)
		text = Replace(text, "{b}", AsText(p[0]));
	// The third figure is shown as it stands, without growth by level.
	return p.size() >= first + 3 ? Replace(text, "{c}", AsText(p[first + 2])) : text;
}
