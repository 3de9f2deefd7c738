/*
 * Builds display text for attributes and home attacks out of table rows and numbered words;
 * HomeAttackLine adds the reach to the way that HomeAttackWay picks.
 */
#include "game/home/AttributeNames.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "tables/role_attribute_def.h"

std::string AttributeName(int id) {
	auto *row = CSV::role_attribute_def::Get(id);
	return row ? DescFormat::GetDesc(row->attribute_name()) : "";
}

std::string AttributeLine(int id, const std::string &value) { return AttributeName(id) + Word(Words::Colon) + value; }

std::string HomeAttackWay(int attackType) {
	// Any type but 1 and 2, 0 included, reads as hitting all in range.
	return Word(attackType == 1 ? Words::NoAttack : attackType == 2 ? Words::OneTarget : Words::AllInRange);
}

std::string HomeAttackLine(int attackType, float reach) {
	constexpr int Reach = 138;
	return Format("{0}{1}{2}{3}{4}{1}{5}", Word(Words::WayOfAttack), Punctuation::Colon(), HomeAttackWay(attackType),
	              Punctuation::Comma(), Word(Reach), reach);
}
