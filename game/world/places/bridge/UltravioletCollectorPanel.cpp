/*
 * Collects sunlight of the current hour for the data console. A press on the collect button fixes
 * the hour and asks for consent, then Collect fills a bar and stores that hour through
 * ConsoleRiddle. Frame keeps clock, label and button in step with the world time and the stored
 * hour.
 */
#include "game/world/places/bridge/UltravioletCollectorPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/bridge/ConsoleRiddle.h"
#include "tables/riddle_def.h"

COMPONENT_NAME(UltravioletCollectorPanel)

namespace {

// Both hours count, so the sun is strong enough from 8:00 to 15:59.
constexpr int FirstHour = 8, LastHour = 15;
constexpr float CollectSeconds = 5;
enum : int {
	TimeNow = 290,
	SunlightOf = 291,
	AskCollect = 293,
	AskReplace = 294,
	Empty = 295,
	Full = 296,
	SunTooWeak = 313,
	Collected = 567,
	NoLongerNeeded = 18761
};

int HourNow() { return PlayerData::GetWorldInfo()->Hour(); }
bool SunShines() { return HourNow() >= FirstHour && HourNow() <= LastHour; }
int HourHeld() { return WorldRecords::Progress().CollectSunshine_Hour; }

} // namespace

void UltravioletCollectorPanel::Created() {
	ClosesOn({"Ret"});
	OnClick("CollectBtn", [this] { OnClickCollect(); });
	OnClick("SecondaryUI/True", [this] { Run(Collect()); });
	OnClick("SecondaryUI/False", [this] { At("SecondaryUI")->Show(false); });
	if (auto *row = CSV::riddle_def::Get(ConsoleRiddle::Collector)) {
		SetDesc("Title", row->riddle_name());
		SetDesc("Center/1", row->riddle_desc());
	}
	bool isNeeded = !ConsoleRiddle::IsBridgeFinished(); // then the data console is gone
	if (!isNeeded) SetWord("Center/1", NoLongerNeeded);
	for (const char *part : {"CollectBtn", "Center/3"}) At(part)->Show(isNeeded);
	// Filling the texts here spares the player a first look at an unfilled panel.
	Frame();
}

void UltravioletCollectorPanel::Frame() {
	// Negative means empty, which covers NoSunlight. The label then names the present hour,
	// otherwise the stored one.
	bool isEmpty = HourHeld() < 0;
	At("Sunlight")->Show(!isEmpty);
	ShowAsReady(At("CollectBtn"), SunShines());
	SetText("Center/2", Word(TimeNow) + TimeFormat::GetTimeFormat_1(Places::WorldTime(), "时分", ":"));
	SetText("Center/3", Format(Word(SunlightOf), isEmpty ? HourNow() : HourHeld()) + Word(Words::OpenBracket) +
	                        Word(isEmpty ? Empty : Full) + Word(Words::CloseBracket));
}

void UltravioletCollectorPanel::OnClickCollect() {
	if (!SunShines()) return Toast(SunTooWeak);
	// The hour is kept from this press on. If it is 9 now and turns 10 during the question or the
	// bar, sunlight of 9 is stored, just as the question said.
	CollectHour = HourNow();
	At("SecondaryUI")->Show(true);
	SetText("SecondaryUI/Desc",
	        HourHeld() < 0 ? Format(Word(AskCollect), CollectHour) : Format(Word(AskReplace), HourHeld(), CollectHour));
}

Task UltravioletCollectorPanel::Collect() {
	At("SecondaryUI")->Show(false);
	// The hidden button keeps a second collection from starting before this one ends.
	At("CollectBtn")->Show(false);
	co_await FillBar("Progress", CollectSeconds);
	// Only here is the old sunlight replaced; until the bar is full the collector keeps what it
	// held.
	ConsoleRiddle::Collect(CollectHour);
	At("CollectBtn")->Show(true);
	Toast(Collected);
}
