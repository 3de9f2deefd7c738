#include "game/login/accounts/FinalNotices.h"

#include "engine/App.h"
#include "game/app/Words.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(AntiAddictionPanel)
COMPONENT_NAME(ObsessHintPanel)
COMPONENT_NAME(LogOutHintPanel)
// Nobody can look after his hero behind them: he would starve there, and his death would sweep the notice away.
SCREEN(AntiAddictionPanel, .world = Screen::Still)
SCREEN(ObsessHintPanel, .world = Screen::Still)
SCREEN(LogOutHintPanel, .world = Screen::Still)

namespace {
enum { TimeIsLimited = 1234, TimeIsUp = 1348, NotAtThisHour = 1835 };
}

void AntiAddictionPanel::Show(int type) {
	if (auto notice = Open<AntiAddictionPanel>()) notice->Init(type);
}

void AntiAddictionPanel::Init(int type) {
	SetText("Text", Word(type == WrongHour ? NotAtThisHour : type == Limited ? TimeIsLimited : TimeIsUp));
}

void AntiAddictionPanel::Created() { OnClick("Button", App::Quit); }
void ObsessHintPanel::Created() { OnClick("True", App::Quit); }
void LogOutHintPanel::Created() { OnClick("Button", App::Quit); }
