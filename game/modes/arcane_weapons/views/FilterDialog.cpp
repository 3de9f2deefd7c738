/*
 * Draws a scrolling list of toggles for two vectors that belong to the caller and edits those
 * vectors in place. InitFilter stores pointers to them and has to run before Build or a tap on
 * "Reset", since both follow the pointers. A tap on a toggle changes a vector, then Build throws
 * the rows away and clones new ones, so the nodes hold no state of their own. Folding outlives a
 * rebuild in TitleIsUnfold, and ShowFilterChild applies it by name: "3" is a heading, "3_1" a
 * section below it and "3_1_1" a row in that section.
 */
#include "game/modes/arcane_weapons/views/FilterDialog.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "tables/group_skill_passivity_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>

namespace Entry {

COMPONENT_NAME(FilterDialog)

static constexpr const char *List = "Scroll View/Viewport/Content";
static constexpr const char *Qualities = "2", *Effects = "3"; // the names of the two headings

namespace {

enum EffectTypes { Harvest = 1, Attribute, Skill, Crafting, Wear };

struct Section {
	int type, title;
};
constexpr Section Sections[] = {{Harvest, 3656}, {Attribute, 3655}, {Skill, 3712}, {Crafting, 7572}, {Wear, 7573}};

/// What an effect of a type is for.
std::string NameOf(int effectType, int param) {
	// These are text ids to which the param is added: harvest 1 gives 17, crafting 2 gives 7555
	// and 6 gives 7559, wear 2 gives 7562.
	constexpr int HarvestBeforeFirst = 16, CraftingFirst = 7555, WearFirst = 7561;
	switch (effectType) {
	case Harvest: return Word(HarvestBeforeFirst + param);
	case Attribute:
		if (auto *row = CSV::role_attribute_def::Find(param)) return DescFormat::GetDesc(row->attribute_name());
		break;
	case Skill:
		if (auto *row = CSV::group_skill_passivity_def::Find(param)) return DescFormat::GetDesc(row->name());
		break;
	case Crafting:
		if (param >= 2 && param <= 6) return Word(CraftingFirst + param - 2);
		break;
	case Wear:
		if (param == 1 || param == 2) return Word(WearFirst + param - 1);
		break;
	}
	// A param without a table row, or outside the ranges above, gets an empty name rather than the
	// text of some neighbouring id.
	return "";
}

// The underscore keeps a heading from counting as below itself, and "3_1" from claiming a name
// such as "3_10".
bool IsBelow(const std::string &name, const std::string &title) { return name.starts_with(title + "_"); }

void Turn(Node &title, bool isUnfolded) { title.At("Arrow")->angles.z = isUnfolded ? -90.0f : 0.0f; }

} // namespace

void FilterDialog::Created() {
	// Clearing works on the caller's own vectors, but he is not told before "Ret".
	OnClick("Reset", [this] {
		levels->clear(), effects->clear();
		Build();
	});
	OnClick("Ret", [this] {
		node->Show(false);
		if (FilterCallBack) FilterCallBack();
	});
}

void FilterDialog::InitFilter(int weaponType, WeaponChoice choice, std::function<void()> FilterCallBack) {
	node->Show(true);
	type = weaponType;
	// The choice is passed by value but holds references, so these are the addresses of the
	// caller's vectors. They must live as long as the dialog can be tapped.
	levels = &choice.levels, effects = &choice.effects;
	this->FilterCallBack = std::move(FilterCallBack);
	Build();
}

void FilterDialog::Build() {
	enum { All = 1179, Quality = 3649, NoneOfThisKind = 3657, WhatTheyDo = 7571 };
	Util::RemoveChildren(At(List));
	const std::vector<int> grades{1, 2, 3, 4, 5};
	std::vector<std::string> names;
	for (int grade : grades) names.push_back(ArcaneWeaponManager::GetQualityName(grade));
	SetToggle(*AddTitle("TitleItem", Qualities, Word(Quality))->At("Toggle"), Word(All), *levels, grades);
	AddRows(Qualities, *levels, grades, names);

	AddTitle("TitleItem", Effects, Word(WhatTheyDo))->At("Toggle")->Show(false);
	for (auto [effectType, text] : Sections) {
		std::string title = Format("{0}_{1}", Effects, effectType);
		std::vector<std::string> codes;
		names.clear();
		// A code joins type and param, so param 1 of type 2 becomes "2_1", the form in which the
		// caller's list keeps it.
		for (int param : ArcaneWeaponWarehouse::Instance->EffectStatistics(type, effectType)) {
			codes.push_back(Format("{0}_{1}", effectType, param));
			names.push_back(NameOf(effectType, param));
		}
		NodeRef toggle = AddTitle("SmallTitleItem", title, Word(text))->At("Toggle");
		toggle->Show(!codes.empty());
		SetToggle(*toggle, Word(All), *effects, codes);
		AddRows(title, *effects, codes, names);
		if (!codes.empty()) continue;
		NodeRef none = Util::CloneObj(At("NullItem"), At(List));
		none->name = title + "_0";
		none->Find<Text>("Text")->text = Word(NoneOfThisKind);
	}
	// Fresh clones know nothing of folding, so it is applied last, when all rows exist. The two
	// top headings suffice because their state is passed on to everything below them.
	for (const char *title : {Qualities, Effects}) ShowFilterChild(title, TitleIsUnfold[title]);
}

NodeRef FilterDialog::AddTitle(const char *item, const std::string &name, const std::string &text) {
	NodeRef title = Util::CloneObj(At(item), At(List));
	title->name = name;
	title->Find<Text>("Text")->text = text;
	// An entry from an earlier Build stays as it is; a heading seen for the first time starts
	// folded.
	TitleIsUnfold.try_emplace(name, false);
	title->Find<Button>("")->click.Set([this, name] { ShowFilterChild(name, !TitleIsUnfold[name]); });
	return title;
}

/// Two to a row; the row is named for its first one.
template<class Value>
void FilterDialog::AddRows(const std::string &title, std::vector<Value> &chosen, const std::vector<Value> &values,
                           const std::vector<std::string> &names) {
	// Five values give rows named 1, 3 and 5 after the title, and in the last one the second cell
	// is hidden.
	for (size_t i = 0; i < values.size(); i += 2) {
		NodeRef row = Util::CloneObj(At("Item"), At(List));
		row->name = Format("{0}_{1}", title, int(i + 1));
		for (size_t cell : {0, 1}) {
			NodeRef toggle = row->At(cell ? "2" : "1");
			toggle->Show(i + cell < values.size());
			if (i + cell < values.size()) SetToggle(*toggle, names[i + cell], chosen, {values[i + cell]});
		}
	}
}

/// It is on while all of the values are chosen, and chooses them or none of them.
template<class Value>
void FilterDialog::SetToggle(Node &toggle, const std::string &name, std::vector<Value> &chosen,
                             std::vector<Value> values) {
	auto isChosen = [&chosen](const Value &value) { return std::ranges::count(chosen, value) > 0; };
	// For no values this is true, which is why Build hides the toggle of an empty section.
	bool isOn = std::ranges::all_of(values, isChosen);
	toggle.Find<Text>("Label")->text = name;
	toggle.At("Checkmark")->Show(isOn);
	toggle.Find<Button>("")->click.Set([this, &chosen, isOn, values = std::move(values)] {
		for (const Value &value : values) {
			// Erasing before adding prevents duplicates: with grade 2 already chosen, a tap on the
			// toggle for all five removes it and puts it back once.
			std::erase(chosen, value);
			if (!isOn) chosen.push_back(value);
		}
		Build();
	});
}

/// With a heading all those below it fold or unfold too.
void FilterDialog::ShowFilterChild(const std::string &title, bool isUnfolded) {
	for (auto &[name, state] : TitleIsUnfold)
		if (name == title || IsBelow(name, title)) state = isUnfolded;
	for (NodeRef row : At(List)->Children()) {
		if (IsBelow(row->name, title)) row->Show(isUnfolded);
		// Only headings have an entry in the map, so ordinary rows are passed over here.
		if (auto state = TitleIsUnfold.find(row->name); state != TitleIsUnfold.end()) Turn(*row, state->second);
	}
}

} // namespace Entry
