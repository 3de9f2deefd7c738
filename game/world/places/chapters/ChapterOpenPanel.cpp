/*
 * Lists what a chapter still waits for and asks before opening it. Init() finds the table row that
 * the other methods share, and Frame() keeps time and conditions up to date, while the material is
 * drawn once. A click on Open checks all three afresh; a confirmed one hands over to
 * ChapterScenarioPanel.
 */
#include "game/world/places/chapters/ChapterOpenPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/DescFormat.h"
#include "game/items/costs/CostLine.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/places/chapters/ChapterOpening.h"
#include "game/world/places/chapters/ChapterScenarioPanel.h"
#include "tables/instance_chapter_def.h"

#include <algorithm>

COMPONENT_NAME(ChapterOpenPanel)

namespace {
enum : int { ConditionsOpen = 192, NotTimeYet = 193, FogLiftsIn = 736, FogHasWaited = 11460 };
}

void ChapterOpenPanel::Created() {
	ClosesOn({"Cancel", "Ret"});
	OnClick("Open", [this] { OnClickOpen(); });
	OnClick("HelpBtn", [this] { OnClickHelpBtn(); });
	OnClick("ConfirmedPanel/True", [this] { OnClickConfirmed_TrueBtn(); });
	OnClick("ConfirmedPanel/False", [this] { At("ConfirmedPanel")->Show(false); });
}

void ChapterOpenPanel::Init(int chapterID) {
	chapter = CSV::instance_chapter_def::Get(chapterID);
	if (!chapter) return Close();
	SetDesc("Title", chapter->chapter_name());
	SetDesc("ConfirmedPanel/Title", chapter->chapter_name());
	SetDesc("Desc", chapter->chapter_desc());
	At("ConfirmedPanel")->Show(false);
	At("HelpBtn")->Show(!chapter->chapter_tips().empty());
	SetTime();
	InitOpenCondition();
	InitMaterial();
}

/// Herds die out by themselves, too.
void ChapterOpenPanel::Frame() {
	// SetTime() and InitOpenCondition() use the row unchecked, so they must not run before Init()
	// has found one.
	if (!chapter) return;
	SetTime();
	InitOpenCondition();
}

static bool AreConditionsMet(const CSV::instance_chapter_def &chapter) {
	// True for an empty list as well: a chapter without conditions does not wait for any.
	return std::ranges::all_of(ChapterOpening::Conditions(chapter), &ChapterOpening::Condition::isMet);
}

void ChapterOpenPanel::SetTime() {
	int64_t left = ChapterOpening::TimeLeft(*chapter);
	// The material has no part in this look; OnClickOpen() tests it.
	ShowAsReady(At("Open"), left < 1 && AreConditionsMet(*chapter));
	if (left < 1) return SetText("Time", Word(FogHasWaited));
	SetText("Time", Format(Word(FogLiftsIn), InRed(Duration(left))));
}

void ChapterOpenPanel::InitOpenCondition() {
	auto conditions = ChapterOpening::Conditions(*chapter);
	SetText("OpenCondition/Null", conditions.empty() ? Word(Words::None) : "");
	// Filled up to the fixed number of lines, so that unused ones are blanked. Two conditions gain
	// two default ones, which are met and have no text.
	conditions.resize(ChapterOpening::MostConditions);
	// Unmet conditions are red and carry their progress; met ones without a text leave the line
	// empty. Widget names count from 1.
	for (int line = 0; auto &[desc, progress, isMet] : conditions)
		SetText("OpenCondition/" + AsText(++line), !isMet         ? InRed(desc + Word(Words::IsNotMet) + progress)
		                                           : desc.empty() ? ""
		                                                          : desc + Word(Words::IsMet));
}

void ChapterOpenPanel::InitMaterial() {
	auto material = ChapterOpening::Material(*chapter);
	SetText("Material/Null", material ? "" : Word(Words::None));
	At("Material/Icon")->Show(bool(material));
	if (material) Find<CostLine>("Material/Icon")->Show(*material);
}

void ChapterOpenPanel::OnClickOpen() {
	if (!chapter) return;
	auto material = ChapterOpening::Material(*chapter);
	// A chapter that names no material counts as supplied.
	bool hasMaterial = !material || material->IsMet(), isTime = ChapterOpening::TimeLeft(*chapter) < 1;
	bool areMet = AreConditionsMet(*chapter);
	if (!hasMaterial) Toast(Costs::NotEnough);
	if (!areMet) Toast(ConditionsOpen);
	if (!isTime) Toast(NotTimeYet);
	// The tests above do not exclude each other, so each lack gets its toast. The question is also
	// hidden again if something has ceased to be met since it was shown.
	At("ConfirmedPanel")->Show(hasMaterial && areMet && isTime);
}

void ChapterOpenPanel::OnClickConfirmed_TrueBtn() {
	Hero::SetPlayerState(PlayerState::ChapterScenario);
	TimeSchedule::KeepGains();
	// The story gets the number after the last opened chapter, not the id this panel was given.
	if (auto story = Open<ChapterScenarioPanel>()) story->Init(ChapterOpening::Next());
	Close();
}

void ChapterOpenPanel::OnClickHelpBtn() {
	if (!chapter) return;
	if (auto help = Open<ShowHintInfoPanel>())
		help->Init(Word(Words::Note), DescFormat::GetDesc(chapter->chapter_tips()));
}
