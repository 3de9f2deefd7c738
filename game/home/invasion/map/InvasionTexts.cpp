/*
 * Builds the short texts and repeated rows that the invasion screens share. The functions keep no
 * state: they join words, table texts and current values, and the two Show functions write to the
 * nodes they are given.
 */
#include "game/home/invasion/map/InvasionTexts.h"

#include "engine/base/Texts.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/AttributeNames.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/units/Attributes.h"
#include "tables/animal_attack_level.h"

#include <algorithm>

namespace InvasionTexts {

enum { TimeLeftIs = 1974 };

std::string AttributeLine(int attribute, const std::string &value) {
	return AttributeName(attribute) + Word(Words::Colon) + value;
}
std::string AttributeLine(int attribute, float value) {
	// Attributes numbered below HomeAttack lose their fraction, so 12.7 becomes 12; from
	// HomeAttack on the value goes to AsText uncut.
	return AttributeLine(attribute, attribute < Attributes::HomeAttack ? AsText(Truncate(value)) : AsText(value));
}

std::string InBrackets(const std::string &text) { return Word(Words::OpenBracket) + text + Word(Words::CloseBracket); }

std::string Life(int Hp, int MaxHp) {
	// Divides as floats, since 120/500 in integers would be 0. A MaxHp of 0 gives a share of 0
	// instead of a division by zero.
	float share = MaxHp > 0 ? float(Hp) / float(MaxHp) : 0;
	return Format("{0}/{1}", Hp, MaxHp) + InBrackets(Fixed(share * 100, 2) + "%");
}

std::string AttackType(int type) { return Word(Words::WayOfAttack) + Word(Words::Colon) + HomeAttackWay(type); }

std::string LevelName(int Lv) {
	auto *level = CSV::animal_attack_level::Find(Lv);
	return level ? DescFormat::GetDesc(level->name()) : "";
}

std::string LevelDesc(int Lv) {
	auto *level = CSV::animal_attack_level::Find(Lv);
	std::string assists = HomeInvasionModule::GetLvCheatDesc(Lv);
	// The line break comes only with an assist text, so a plain description has no empty line
	// below it.
	return (level ? DescFormat::GetDesc(level->level_desc()) : "") + (assists.empty() ? "" : "\n" + InRed(assists));
}

std::string TimeLeft() {
	// A time that has already run out is shown as zero, not as a negative span.
	return Word(TimeLeftIs) +
	       TimeFormat::GetTimeFormat_2(std::max(Truncate(HomeInvasionModule::GetNextInvationTime()), 0), "时分秒", "");
}

// Lines are found by their names, counted from 1, and cloned from "Item" only where one is
// missing. Filling the same parent again thus reuses its lines.
void ShowLines(NodeRef parent, const std::vector<std::string> &lines) {
	for (int i = 0; i < int(lines.size()); i++) {
		NodeRef line = parent->Child(AsText(i + 1));
		if (!line) line = Util::CloneObj(parent->At("Item"), parent);
		line->name = AsText(i + 1);
		line->Get<Text>()->text = lines[size_t(i)];
	}
}

void ShowMarks(NodeRef marks, int count) {
	// A count of 0 hides all five marks, and one above 5 shows them all.
	for (int star = 1; star <= 5; star++) marks->At(AsText(star))->Show(star <= count);
}

} // namespace InvasionTexts
