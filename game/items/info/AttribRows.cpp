/*
 * Writes attributes as text and puts them into the numbered texts of a section. The numbers come
 * from the value callback, so the same lines serve whatever owns the attributes. The short Line
 * formats one attribute by its id, and the other methods of AttribRows build on it.
 */
#include "game/items/info/AttribRows.h"

#include "engine/base/Texts.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/units/Attributes.h"
#include "tables/role_attribute_def.h"

/// In ten-thousandths.
static bool IsChance(int AttribID) { return AttribID == 17 || AttribID == 20 || AttribID == 23; }
// 10000 is certain, so 500 gives 5.0%.
static std::string Percent(float chance) { return Fixed(chance / 100, 1) + "%"; }
/// How strong such a hit is, in percent.
static bool IsPower(int AttribID) { return IsChance(AttribID - 1); }

std::string AttributeGain(int AttribID, float value) {
	// A negative number brings its own sign. A chance of 780 gives +7.8%, a power of 50 gives
	// +50%.
	return (value < 0 ? "" : "+") +
	       (IsChance(AttribID) ? Percent(value) : AsText(value) + (IsPower(AttribID) ? "%" : ""));
}

std::string AttribRows::Line(int AttribID) const {
	// Without a row the name stays empty, but the number is still shown.
	auto *attribute = CSV::role_attribute_def::Get(AttribID);
	float number = value(AttribID);
	return (attribute ? DescFormat::GetDesc(attribute->attribute_name()) : "") + Word(Words::Colon) +
	       (IsChance(AttribID)                           ? Percent(number)
	        : whole && AttribID < Attributes::HomeAttack ? AsText(Truncate(number))
	                                                     : AsText(number)) +
	       (IsPower(AttribID) ? "%" : "");
}

std::string AttribRows::Line(int AttribID, int FactorID) const {
	// The power is in percent, so 150 becomes a factor of 1.5, or 1.50 with fullFactors.
	float factor = value(FactorID) / 100;
	return Line(AttribID) + Word(Words::OpenBracket) + (fullFactors ? Fixed(factor, 2) : AsText(factor)) +
	       Word(Words::Fold) + Word(Words::CloseBracket);
}

void AttribRows::Show(NodeRef section, std::initializer_list<int> ids) const {
	// Texts are named by their place in the list, not by the attribute's id.
	int place = 1;
	for (int id : ids) section->Find<Text>(AsText(place++))->text = Line(id);
}

void AttribRows::ShowAdvanced(NodeRef section) const {
	// Eleven attributes fit in eight lines because 17, 20 and 23 each take the one after them
	// along.
	const std::string lines[] = {Line(15),     Line(16), Line(17, 18), Line(19),
	                             Line(20, 21), Line(22), Line(23, 24), Line(25)};
	int place = 1;
	for (const std::string &line : lines) section->Find<Text>(AsText(place++))->text = line;
}

void ShowSectionTitle(NodeRef section, int text) { section->Find<Text>("Title/Text")->text = Word(text); }
