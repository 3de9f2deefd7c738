/*
 * Fills and places one pop-up that several views share. A caller passes the tapped widget to
 * Toggle and, if the card is open afterwards, sets the values and then the lines, which replace
 * the earlier ones. Arrange keeps the card near the tapped spot and inside the canvas, and
 * LateFrame closes it when a tap ends elsewhere.
 */
#include "game/fight/replay/views/UnitCard.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/fight/engine/skills/Skill.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Attributes.h"

#include <algorithm>

COMPONENT_NAME(UnitCard)

namespace {

enum : int { NoBuffs = 2452, NoSkills = 2453, Passive = 3072 };

std::string BuffLine(const NewFightBuffInfo &buff) {
	// A text from MonthCardText, where there is one, takes the place of the general description.
	std::string own = NewFightSkillModule::MonthCardText(buff.ID);
	return NewFightSkillModule::GetShortName(buff.ID) + Punctuation::Colon() +
	       (own.empty() ? NewFightSkillModule::GetBuffDesc(buff) : own);
}

std::string PassiveLine(const PassiveEffectsData &passive) {
	std::string own = NewFightSkillModule::MonthCardText(passive.SkillID);
	return Format("{0}{1}{2}{3}", NewFightSkillModule::GetShortName(passive.SkillID),
	              Punctuation::Bracketed(Word(Passive)), Punctuation::Colon(),
	              own.empty() ? NewFightSkillModule::GetPassiveDesc(passive) : own);
}

} // namespace

UnitCard::Values UnitCard::ValuesOf(NewFightData &data, FightUnit &unit) {
	return {NewFightTypeModule::GetUnitName(unit),
	        NewFightTypeModule::GetUnitAttrib(data, unit, Attributes::AllAttacks),
	        NewFightTypeModule::GetUnitAttrib(data, unit, Attributes::AllDefences),
	        NewFightTypeModule::GetViewRange(unit), unit.Hp};
}

bool UnitCard::Toggle(NodeRef beside) {
	// A second tap on the same widget closes the card, while a tap on another keeps it open and
	// moves it there. The comparison needs the old subject, so that is replaced only afterwards.
	node->Show(!node->Shown() || subject != beside);
	subject = beside;
	anchor = Vec2(beside->WorldPos()) / Canvas::ToWorldUnits;
	// Otherwise LateFrame would close the card again on the very tap that opened it.
	KeepOpen();
	return node->Shown();
}

void UnitCard::LateFrame() {
	if (Input::Up() && tappedIn != Clock::Frame()) Close();
}

/// Below what was tapped where there is room, else at its side.
void UnitCard::Arrange() {
	constexpr float Distance = 50, Margin = 10;
	// The room is how far the card's middle may lie from the canvas's middle. A card of 200 by 100
	// on a canvas of 1000 by 600 has 390 and 240.
	Vec2 half = node->Size() / 2, room = Canvas::Size() / 2 - half - Vec2{Margin, Margin};
	Vec2 place{anchor.x, anchor.y - Distance - half.y};
	// With those sizes, an anchor at (-300, -180) would put the card at -280, below -240, so it
	// goes to the side. On the left it would lie at -450, past -390, so it goes to the right, at
	// -150.
	if (place.y < -room.y) {
		float aside = half.x + Distance;
		place = {anchor.x + (anchor.x - aside < -room.x ? aside : -aside), anchor.y};
	}
	// The limit is negative when the card is larger than the canvas, and std::clamp must not be
	// given a lower bound above the upper one.
	auto within = [](float value, float limit) { return std::max(std::min(value, limit), -limit); };
	node->SetWorldPos(Vec2{within(place.x, room.x), within(place.y, room.y)} * Canvas::ToWorldUnits);
}

void UnitCard::ShowValues(const std::optional<Values> &values) {
	At("Attrib")->Show(values.has_value());
	if (!values) return;
	SetText("Attrib/Name", values->name);
	SetText("Attrib/AttNum", AsText(Truncate(values->attack)));
	SetText("Attrib/DefendNum", AsText(Truncate(values->defence)));
	SetText("Attrib/ViewNum", AsText(values->view));
	SetText("Attrib/HpNum", AsText(values->hp));
}

void UnitCard::ShowLines(const std::vector<std::string> &lines) {
	At("Null")->Show(false);
	At("Lines")->Show(!lines.empty());
	DeleteNoUsePanel::DeleteChild(At("Lines"), "");
	for (const std::string &line : lines) PanelUtil::CloneObj(At("Item"), At("Lines"))->Get<Text>()->text = line;
}

void UnitCard::ShowNothing(int word) {
	// ShowLines hides "Null", so it has to run before that is shown.
	ShowLines({});
	At("Null")->Show(true);
	SetText("Null", Word(word));
}

void UnitCard::ShowSkills(int level, const std::vector<int> &sets, float attack, const std::vector<int> &disabled) {
	// A unit without skills arrives here as a list holding just 0, so the first entry is checked
	// as well as the length.
	if (sets.empty() || sets[0] <= 0) return ShowNothing(NoSkills);
	std::vector<std::string> lines;
	for (const auto &[name, text] : NewFightSkillModule::GetSkillSetDesc(level, sets, attack, disabled))
		lines.push_back(name + Word(Words::Colon) + text);
	ShowLines(lines);
}

void UnitCard::ShowBuffs(const Records<NewFightBuffInfo> &buffs, const std::vector<PassiveEffectsData> &passives,
                         int round, int action) {
	std::vector<std::string> lines;
	// Two passes put beneficial buffs first and those of any other type after them, keeping the
	// given order within both groups.
	for (bool beneficial : {true, false})
		for (const auto &buff : buffs)
			if (!buff->IsOverIn(round) && (buff->type == Effects::Beneficial) == beneficial)
				lines.push_back(BuffLine(*buff));
	for (const PassiveEffectsData &passive : passives)
		if (passive.ShowsAt(round, action)) lines.push_back(PassiveLine(passive));
	lines.empty() ? ShowNothing(NoBuffs) : ShowLines(lines);
}
