/*
 * Counts down the work under way and turns into a notice once it is done. Created works out the
 * whole time needed; Frame compares it with the time since the start and, when that has run out,
 * sets isFinished and lets Show change texts and buttons. Closing it earlier leaves the work
 * running, as OnClose collects only after isFinished.
 */
#include "game/modes/handymen/research/ResearchingPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/GameCDManager.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/ui/Screen.h"
#include "tables/science_city_project.h"
#include "tables/science_city_task.h"

COMPONENT_NAME(ResearchingPanel)
SCREEN(ResearchingPanel, .taps = Screen::Guided)

static bool IsResearch() { return Technology().State == TechnologySystem::Research; }
static int TimesDone() {
	auto project = ScienceCityModule::GetProjectsSystem(Technology().ProjectID);
	return project ? ScienceCityModule::GetTaskLv(*project, Technology().TaskID) : 0;
}

void ResearchingPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnClick(button, [this] { OnClose(); });
	OnClick("SpeedUp", [] {
		if (auto offer = Open<AdFunctionPanel>()) offer->Init(AdvertisementType::科技研究加速);
	});
	// Minutes become seconds. The research under way is not counted yet, hence the 1 added to
	// those done.
	needed = 60.0 * (IsResearch()
	                     ? GameCDManager::GetResearchTime(Technology().ProjectID, Technology().TaskID, TimesDone() + 1)
	                     : GameCDManager::GetAdvanceTime(Technology().ProjectID));
	Find<Image>("Picture")->sprite = LoadSprite::GetCommen(IsResearch() ? "Research_1" : "Research_2");
	// Frame calls Show only when the work has ended, so work still going on needs the call below.
	Frame();
	Show();
}

// The start is read anew each time, so one that is moved while the panel is open counts at once.
double ResearchingPanel::TimeLeft() const { return needed - TimeFormat::Since(Technology().ResearchST); }

void ResearchingPanel::Show() {
	enum { Advance = 1995, Researching = 2003, Researched, Advancing = 2006, Advanced };
	if (IsResearch()) {
		auto *task = CSV::science_city_task::Find(Technology().TaskID);
		// The finished research enters the count only with Collect, so isFinished adds it here:
		// 1/3 while it runs becomes 2/3.
		SetText("Title", Format("{0} ({1}/{2})", task ? DescFormat::GetDesc(task->name()) : "",
		                        TimesDone() + isFinished, ScienceCityModule::GetProjectLv(Technology().ProjectID)));
		SetText("Desc", Word(isFinished ? Researched : Researching));
	} else {
		auto *project = CSV::science_city_project::Find(Technology().ProjectID);
		SetText("Title", (project ? DescFormat::GetDesc(project->name()) : "") + Word(Advance));
		SetText("Desc", Word(isFinished ? Advanced : Advancing));
	}
	At("SpeedUp")->Show(!isFinished);
	At("True")->Show(isFinished);
}

void ResearchingPanel::Frame() {
	enum : int { StillTakes = 2002 };
	// Once finished it stays so, and the texts are not set again.
	if (isFinished) return;
	double left = TimeLeft();
	isFinished = left <= 0;
	SetText("Time", isFinished ? "" : Word(StillTakes) + Countdown(left));
	if (isFinished) Show();
}

void ResearchingPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	if (isFinished) ScienceCityModule::Collect();
}
