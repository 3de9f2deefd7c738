/*
 * Fills a scroll list with skills and keeps a monster's list true to what is in effect.
 * ShowMonsterSkills sorts the ids, turns them into entries for Show and remembers the order and
 * the number in effect. Frame compares these with the present state and builds the list again when
 * a skill has changed sides. A tap opens the detail view through OpenDetail, which other lists can
 * use too.
 */
#include "game/fight/encounters/views/SkillList.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/rules/SkillModule.h"
#include "game/ui/Uncovered.h"
#include "tables/skill_passivity_def.h"

#include <algorithm>

COMPONENT_NAME(SkillList)

namespace {

enum SkillText : int {
	ItsSkills = 796,
	TapForMore = 797,
	GreyIsInactive = 798,
	HasNoSkills = 799,
	InEffect = 806,
	NotInEffect = 807,
	AboutSkill = 808,
};

void ShowMonsterSkill(NodeRef panel, int id) {
	// The row is there: ids reach this by a tap on an entry, and entries are made only for ids
	// with a row.
	auto *row = CSV::skill_passivity_def::Get(id);
	NodeRef detail = SkillList::OpenDetail(panel, LoadSprite::GetSkillPassivityIcon(row->res_id()),
	                                       DescFormat::GetDesc(row->desc()));
	// Passes a function instead of a fixed word, since the skill may come into effect or lose it.
	Uncovered::Keep(detail->Find<Text>("Icon/Text"),
	                [id] { return Word(SkillModule::IsSkillSetUp(id) ? InEffect : NotInEffect); });
	detail->Find<Text>("Hint")->text = DescFormat::GetDesc(row->monster_skill_tips());
}

} // namespace

// Replaces what the list held before. The nodes come back in the order of the entries, so a caller
// can match them by index.
std::vector<NodeRef> SkillList::Show(const std::vector<Entry> &entries, NodeRef itemTemplate,
                                     std::function<void(int id)> onTap) {
	NodeRef content = At("Scroll View/Viewport/Content");
	Util::RemoveChildren(content);
	std::vector<NodeRef> items;
	for (const Entry &entry : entries) {
		NodeRef item = items.emplace_back(Util::CloneObj(itemTemplate, content));
		item->name = AsText(entry.id);
		auto icon = item->Find<Image>("Icon");
		icon->sprite = entry.icon;
		if (!entry.counts) icon->color = Color::Hex(0x9A9A9A99, true);
		item->Find<Text>("Name")->text = entry.name;
		item->Find<Text>("IsEffect")->text = entry.state;
		item->Find<Button>("Button")->click.Add([onTap, id = entry.id] { onTap(id); });
	}
	return items;
}

void SkillList::ShowMonsterSkills(std::vector<int> skills, NodeRef panel) {
	// Works on its own copy of the ids and keeps the order within both groups: of 7, 3, 9, 4 with
	// 3 and 4 in effect it makes 3, 4, 7, 9, and inEffect becomes 2.
	auto inactive = std::stable_partition(skills.begin(), skills.end(), SkillModule::IsSkillSetUp);
	SetText("Title", Word(ItsSkills));
	SetText("Info", Word(TapForMore));
	SetText("Hint", inactive == skills.end() ? "" : Word(GreyIsInactive));
	SetText("Null", skills.empty() ? Word(HasNoSkills) : "");
	for (const char *aboutSkills : {"Info", "Hint"}) At(aboutSkills)->Show(!skills.empty());

	std::vector<Entry> entries;
	for (auto skill = skills.begin(); skill != skills.end(); ++skill)
		if (auto *row = CSV::skill_passivity_def::Get(*skill))
			entries.push_back({*skill, LoadSprite::GetSkillPassivityIcon(row->res_id()),
			                   DescFormat::GetDesc(row->name()), Word(skill < inactive ? InEffect : NotInEffect),
			                   skill < inactive});
	Show(entries, panel->At("MonsterSkillItem"), [panel](int id) { ShowMonsterSkill(panel, id); });
	// Counted before the move below, which takes the elements out of skills.
	inEffect = int(inactive - skills.begin());
	monsterSkills = std::move(skills);
	shownOn = panel;
}

/// Night falls while he reads.
void SkillList::Frame() {
	// Rebuilds only if one of the first group has lost its effect or one of the rest has gained
	// it. A list filled by Show alone has no monsterSkills, and nothing happens.
	auto first = monsterSkills.begin(), inactive = first + inEffect;
	if (!std::all_of(first, inactive, SkillModule::IsSkillSetUp) ||
	    std::any_of(inactive, monsterSkills.end(), SkillModule::IsSkillSetUp))
		ShowMonsterSkills(monsterSkills, shownOn);
}

NodeRef SkillList::OpenDetail(NodeRef panel, const Sprite *icon, const std::string &description) {
	NodeRef detail = panel->At("SkillInfo");
	detail->Show(true);
	detail->Find<Text>("Title")->text = Word(AboutSkill);
	detail->Find<Image>("Icon")->sprite = icon;
	detail->Find<Text>("Desc")->text = description;
	detail->Find<Text>("Button/Text")->text = Word(Words::Confirm);
	// Clears what an earlier skill left behind, so callers must set these texts, and show
	// "Choose", after this call.
	for (const char *path : {"Icon/Text", "Hint"}) detail->Find<Text>(path)->text = "";
	detail->At("Choose")->Show(false);
	return detail;
}
