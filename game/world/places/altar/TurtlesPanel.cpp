/*
 * Shows one of the drawn turtles and begins the fight against it. The id, colour and talk index
 * come from the progress, while the sentences they select come from the table row of the turtle's
 * place. The button first deals with the way there and only then makes the monster.
 */
#include "game/world/places/altar/TurtlesPanel.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/units/MonsterInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/altar/PlayerTipsModule.h"
#include "game/world/places/bosses/Bosses.h"
#include "tables/monster_riddle_def.h"
#include "tables/toraton_def.h"

COMPONENT_NAME(TurtlesPanel)

namespace {

enum : int { QuoteOpen = 568, QuoteClose = 569 };

// The index is not checked, so each row needs a sentence for every colour index that can be drawn.
std::string Line(CSV::Texts lines, int index) { return DescFormat::GetDesc(lines[index]); }

} // namespace

void TurtlesPanel::Init(int TurtlesIndex) {
	// This has to come before the list is read: it brings the list to four entries, so that
	// TurtlesIndex - 1 is a valid position.
	PlayerTipsModule::Mend();
	auto *row = CSV::toraton_def::Get(TurtlesIndex);
	if (!row || TurtlesIndex < 1 || TurtlesIndex > PlayerTipsModule::Turtles) return Close();
	const TurtlesInfo &turtle = WorldRecords::Progress().TurtlesList[TurtlesIndex - 1];
	if (auto *monster = CSV::monster_riddle_def::Get(turtle.Turtles_ID)) {
		SetDesc("Title", monster->monster_name());
		SetDesc("Desc", monster->monster_desc());
		SetPicture("Icon", LoadSprite::GetBossPicture(monster->res_id()));
	}
	SetText("Talk", Word(QuoteOpen) + Line(row->speak_tips(), turtle.Turtles_TalkIndex) + Word(QuoteClose));
	SetText("DropDesc", Word(Words::MayYield) + Line(row->drop_tips(), turtle.Turtles_ColorIndex));
	LabelButton("Button", Places::OfTurtle(TurtlesIndex), Bosses::FightWord);
	// The fight is against the turtle that was shown, also when the day ends meanwhile.
	OnClick("Button", [this, TurtlesIndex, monster = turtle.Turtles_ID] { Fight(TurtlesIndex, monster); });
}

void TurtlesPanel::Fight(int TurtlesIndex, int monster) {
	if (SetsOutFor(Places::OfTurtle(TurtlesIndex))) return;
	if (auto turtle = Bosses::Create(monster)) {
		// The mark and the position have to be on the monster before the fight panel receives it.
		// The position counts from 0 here, so place 3 becomes 2.
		turtle->IsTurtles = true;
		turtle->TurtlesIndex = TurtlesIndex - 1;
		Bosses::Fight(turtle);
	}
	Close();
}
