/*
 * Fills a sheet with a monster's name, portrait, skills and attribute numbers. Init looks up the
 * monster's kind, keeps the shared MonsterInfo and lets ShowAttributes walk the Sections table,
 * which decides what stands on which line. The getters read through the kept pointer, so they need
 * an Init that has succeeded.
 */
#include "game/fight/encounters/popups/MonsterInfoPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/fight/encounters/views/SkillList.h"
#include "game/home/AttributeNames.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"

COMPONENT_NAME(MonsterInfoPanel)

namespace {

/// Attributes by the lines of a section, from "1" on.
const std::pair<const char *, std::vector<int>> Sections[] = {
    {"Home", {1, 14}}, {"Normal", {4, 9, 5, 10, 6, 11, 7, 12, 8, 13}}, {"Top", {15, 16, 17, 19, 20, 22, 23, 25}}};
/// Each is followed by the power of what it is the chance of.
constexpr int Chances[] = {17, 20, 23};

} // namespace

void MonsterInfoPanel::Created() {
	for (const char *button : {"True", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	OnClick("SkillInfo/Button", [this] { At("SkillInfo")->Show(false); });
}

void MonsterInfoPanel::Init(std::shared_ptr<MonsterInfo> M) {
	auto kind = M ? MonsterKind::Of(*M) : std::nullopt;
	// Covers a null monster as well as one without a kind; MInfo is left as it was.
	if (!kind) return LoadPanel::ClosePanel(node);
	MInfo = std::move(M);
	SetText("Title", kind->name);
	SetText("Info/Desc", kind->description);
	Find<Image>("Info/Icon")->sprite = kind->Portrait();
	Find<SkillList>("MonsterSkill")->ShowMonsterSkills(kind->skills, node);
	ShowAttributes();
}

void MonsterInfoPanel::ShowAttributes() {
	for (const auto &[section, attributes] : Sections) {
		for (int line = 0; int id : attributes) {
			std::string text = GetMonsterAttribNumDesc(id);
			// The power has the next id: chance 17 is followed by attribute 18 in brackets, where
			// a power of 150 stands as 1.5.
			if (Util::ArrayContain(Chances, id))
				text += Word(Words::OpenBracket) + AsText(GetMonsterAttribNum(id + 1) / 100) + Word(Words::Fold) +
				        Word(Words::CloseBracket);
			SetText(Format("Attrib/{0}/{1}", section, ++line), text);
		}
	}
	SetText("Attrib/Lv", Word(Words::LevelIs) + AsText(MInfo->Lv));
}

float MonsterInfoPanel::GetMonsterAttribNum(int AttribID) const { return Monster::GetMonsterAttrib(*MInfo, AttribID); }

std::string MonsterInfoPanel::GetMonsterAttribNumDesc(int AttribID) const {
	float value = GetMonsterAttribNum(AttribID);
	// Chances are out of 10000, so 1250 becomes 12.5%; other values lose their fraction.
	return AttributeLine(AttribID,
	                     Util::ArrayContain(Chances, AttribID) ? Fixed(value / 100, 1) + "%" : AsText(Truncate(value)));
}
