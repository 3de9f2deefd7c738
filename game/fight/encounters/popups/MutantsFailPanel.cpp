/*
 * Shows four lines of text and, once they are confirmed, closes and brings the hero's health up to
 * its full value.
 */
#include "game/fight/encounters/popups/MutantsFailPanel.h"

#include "game/app/Words.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"

COMPONENT_NAME(MutantsFailPanel)

void MutantsFailPanel::Created() {
	constexpr int FirstLine = 931, LastLine = 934; // texts
	std::vector<std::string> lines;
	for (int line = FirstLine; line <= LastLine; line++) lines.push_back(Word(line));
	SetText("Desc", Join(lines, "\n"));
	OnClick("True", [this] {
		LoadPanel::ClosePanel(node);
		float full = Hero::GetHeroAttrib(Attributes::Hp, true);
		// ChangeHeroHp takes a difference: with 100 as the full value and 30 left, 70 is added.
		Hero::ChangeHeroHp(full - PlayerData::GetHero()->Hp);
	});
}
