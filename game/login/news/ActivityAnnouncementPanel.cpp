/*
 * Opens the survey whose address the build settings hold, or says in a toast that there is none.
 */
#include "game/login/news/ActivityAnnouncementPanel.h"

#include "engine/App.h"
#include "game/app/BuildSettings.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(ActivityAnnouncementPanel)

Global<bool> ActivityAnnouncementPanel::videoActivity;

static constexpr int NoSurvey = 5039; // a text

void ActivityAnnouncementPanel::Created() {
	// The day is noted on opening, whether or not the player goes on to the survey.
	FileSaveData::Me->GSystem.ShowActivityAnnouncementDay = TimeFormat::GetNowDay();
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Jump", [] {
		std::string url = BuildSettings::Get("SurveyAddress");
		url.empty() ? Toast(NoSurvey) : App::OpenUrl(url);
	});
}
