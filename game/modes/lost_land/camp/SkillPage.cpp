/*
 * Shows the skills of the current map, either as a tree that is built here or by filling cards
 * that stand ready in the layout. ResetSkillState chooses by the map's id, and both ways fill a
 * card through ShowCard. For the tree, InitSkillItem places a card, joins it to its followers with
 * Connect and calls itself for them. nextRow is shared by that whole recursion and has to be 0
 * before the first root is placed.
 */
#include "game/modes/lost_land/camp/SkillPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/lost_land/camp/LostLandSkillModule.h"
#include "game/modes/lost_land/camp/LostLandSkillPanel.h"
#include "game/modes/lost_land/run/Land.h"
#include "tables/lostland_skill_def.h"

#include <algorithm>

COMPONENT_NAME(SkillPage)

using Skill = CSV::lostland_skill_def;

static constexpr int MapWithTree = 10000;

void SkillPage::ResetSkillState() {
	bool isTree = Land().MapID == MapWithTree;
	At("Map_10000")->Show(isTree);
	At("Map_10001")->Show(!isTree);
	if (!isTree) {
		// The layout decides what appears: a skill without a child named by its id is passed over.
		for (const Skill &skill : Skill::ms_table)
			if (NodeRef card = At("Map_10001")->Child(AsText(skill.id()))) ShowCard(card, skill);
		return;
	}
	// Cards and lines are clones left by the last call and would pile up if they were not removed
	// first.
	for (const char *list : {"Map_10000/Lines", "Map_10000/Cards"}) Util::RemoveChildren(At(list));
	nextRow = 0;
	// A further root starts at nextRow, which by then is below everything that the earlier ones
	// took up.
	for (const Skill &skill : Skill::ms_table)
		if (skill.parent_id() == 0 && skill.map_id() == Land().MapID) InitSkillItem(skill, 0, nextRow);
}

void SkillPage::ShowCard(NodeRef card, const Skill &skill) {
	card->Find<Image>("Icon")->sprite = LoadSprite::GetLostLandSkill(skill.res_id());
	card->Find<Text>("Name")->text = DescFormat::GetDesc(skill.name());
	card->At("Lock")->Show(!LostLandSkillModule::IsLearned(skill.id()));
	card->Find<Button>("")->click.Set([id = skill.id()] {
		if (auto panel = Open<LostLandSkillPanel>()) panel->Init(id);
	});
}

/// What follows a skill stands to its right: the first in the same row, the others below.
void SkillPage::InitSkillItem(const Skill &skill, int column, int row) {
	// Column 1, row 2 lies at {-230 + 230, 214 - 204} = {0, 10}.
	constexpr Vec2 First{-230, 214}, Step{230, -102};
	auto place = [&](int x, int y) { return First + Step * Vec2{float(x), float(y)}; };
	NodeRef card = Util::CloneObj(At("Map_10000/Item"), At("Map_10000/Cards"));
	card->name = AsText(skill.id());
	card->SetLocalPos(place(column, row));
	ShowCard(card, skill);
	nextRow = std::max(nextRow, row + 1);
	bool isFirst = true;
	// The recursion ends only where followers end, so sub_id must not lead back to an earlier
	// skill. Zeros and skills of other maps are left out.
	for (int id : skill.sub_id()) {
		auto *next = id ? Skill::Get(id) : nullptr;
		if (!next || next->map_id() != skill.map_id()) continue;
		// nextRow is read after the earlier followers were placed with all that hangs on them: if
		// the first one's branch fills rows 0 and 1, the second goes to row 2.
		int below = std::exchange(isFirst, false) ? row : nextRow;
		Connect(place(column, row), place(column + 1, below));
		InitSkillItem(*next, column + 1, below);
	}
}

/// Lines below one another share their upright part.
void SkillPage::Connect(Vec2 from, Vec2 to) {
	constexpr float Width = 5, AtTheIcon = 14;
	from.y += AtTheIcon, to.y += AtTheIcon;
	float middle = (from.x + to.x) / 2;
	auto draw = [this](Vec2 a, Vec2 b) {
		NodeRef line = Util::CloneObj(At("Map_10000/Line"), At("Map_10000/Lines"));
		line->SetLocalPos((a + b) / 2);
		// The extra width reaches half a line beyond either end, so that pieces meeting at a
		// corner leave no notch. A level piece of 115 becomes 120 by 5.
		line->SetSize({std::abs(a.x - b.x) + Width, std::abs(a.y - b.y) + Width});
	};
	draw(from, {middle, from.y});
	if (from.y != to.y) draw({middle, from.y}, {middle, to.y});
	draw({middle, to.y}, to);
}
