/*
 * Judges, describes and settles the terms in a box's table row, where the id and the three
 * parameters of a term stand at the same index of parallel lists. Holds decides a single term, and
 * both the wording in Line and the verdict in AreMet rest on it. UnLock goes from the verdict to
 * the payment and then to opening the box. The object keeps a reference to the row, which must
 * outlive it.
 */
#include "game/modes/lost_land/events/BoxTerms.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/units/Hero.h"
#include "tables/lostland_grid_def.h"
#include "tables/lostland_map_def.h"
#include "tables/lostland_skill_def.h"
#include "tables/monster_def.h"
#include "tables/role_attribute_def.h"

namespace {

template<class Row> std::string NameOf(const Row *row) { return row ? DescFormat::GetDesc(row->name()) : ""; }

} // namespace

// The row needs at least one term. An id without an enumerator passes through the cast unchanged.
BoxTerms::Kind BoxTerms::First() const { return Kind(box.unlock_term_ids()[0]); }

// term counts from 0 but number from 1, and whatever is neither 1 nor 2 reads the third list.
// Fractions are cut off.
int BoxTerms::Para(int term, int number) const {
	return Truncate(number == 1   ? box.unlock_term_paras1()[term]
	                : number == 2 ? box.unlock_term_paras2()[term]
	                              : box.unlock_term_paras3()[term]);
}

bool BoxTerms::Holds(int term) const {
	switch (box.unlock_term_ids()[term]) {
	case Attribute: return Hero::GetHeroAttrib(Para(term, 1), true) >= box.unlock_term_paras2()[term];
	case Items: return Cost{Para(term, 1), Para(term, 2), Para(term, 3)}.IsMet();
	case Bosses: return LostLandModule::GetLostLandChallengeLv(Para(term, 1)) >= Para(term, 2);
	// Monsters, skills and handymen count as held here, so AreMet is true for a box that has no
	// other terms; First tells which kind it is.
	default: return true;
	}
}

std::string BoxTerms::GetTaskDesc() const {
	std::vector<std::string> lines;
	for (int i = 0; i < box.unlock_term_ids().size(); i++) lines.push_back(Line(i));
	return Join(lines, "\n");
}

std::string BoxTerms::Line(int term) const {
	enum : int { Beat = 1641, LearnIn = 1657, BeatIn = 1676, AtLeast = 1685, AbilityIs };
	int para1 = Para(term, 1), para2 = Para(term, 2), para3 = Para(term, 3);
	// Only for kinds that Holds really tests: for the others it says true, and the text would
	// never turn red.
	auto red = [&](std::string text) { return Holds(term) ? text : InRed(text); };
	switch (box.unlock_term_ids()[term]) {
	case Monster: {
		auto *monster = CSV::monster_def::Get(para1);
		return Word(Beat) + (monster ? DescFormat::GetDesc(monster->monster_name()) : "");
	}
	case Attribute: {
		auto *attribute = CSV::role_attribute_def::Get(para1);
		return red((attribute ? DescFormat::GetDesc(attribute->attribute_name()) : "") + Word(Words::Colon) +
		           AsText(Truncate(Hero::GetHeroAttrib(para1, true))) + "/" + AsText(para2));
	}
	case Items:
		return red(PropModule::GetPropName(para1, para2) + Word(Words::Colon) +
		           Format("{0}/{1}", Cost{para1, para2}.Owned(), para3));
	case Skill:
		return Format(Word(LearnIn), NameOf(CSV::lostland_map_def::Find(Land().MapID))) +
		       NameOf(CSV::lostland_skill_def::Get(para1));
	case Bosses:
		return Format(Word(BeatIn), NameOf(CSV::lostland_map_def::Get(para1)), para2) +
		       red(Punctuation::Bracketed(Format("{0}/{1}", LostLandModule::GetLostLandChallengeLv(para1), para2)));
	// The words for the abilities follow one another from AbilityIs, which is 1686: para1 = 2
	// takes word 1688.
	case Handyman: return Word(AbilityIs + para1) + Word(AtLeast) + AsText(para2);
	default: return "";
	}
}

bool BoxTerms::AreMet() const {
	for (int i = 0; i < box.unlock_term_ids().size(); i++)
		if (!Holds(i)) return false;
	return true;
}

bool BoxTerms::UnLock() const {
	if (!AreMet()) return false;
	Costs costs;
	// The items of all terms are paid in one go, and before the box opens, so a failed payment
	// leaves it locked. The result of Pay matters although AreMet was true: two terms for 3 of the
	// same item each hold with 3 owned, while together they ask for 6.
	for (int i = 0; i < box.unlock_term_ids().size(); i++)
		if (box.unlock_term_ids()[i] == Items) costs.push_back({Para(i, 1), Para(i, 2), Para(i, 3)});
	if (!costs.Pay()) return false;
	LostLandModule::UnLockBox(box.id());
	return true;
}
