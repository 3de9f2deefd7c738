/*
 * Shows the console as two pages and passes the player's actions to ConsoleRiddle. While desks are
 * still dark, Frame polls their pieces for presses; afterwards it rewrites the sunlight page so
 * that the remaining time keeps running. Init picks the page, and the handlers that can change the
 * state call it again.
 */
#include "game/world/places/bridge/DigitalConsolePanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/IslandTime.h"
#include "game/items/PropModule.h"
#include "game/items/readers/PocketWatchPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/gestures/OnButtonPressed.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/bridge/ConsoleRiddle.h"

COMPONENT_NAME(DigitalConsolePanel)

using WorldRecords::Progress;

namespace {

enum : int {
	Activate = 280,
	DeskIsLit = 281,
	WantsSunlightOf = 286,
	YouHave = 288,
	NoCollector = 298,
	CollectorIsEmpty = 299,
	HoldsSunlightOf = 300,
	StaysAwayFor = 306,
	InsertSunlight = 2199
};

std::string PathOf(int desk) { return "1/Materials/" + AsText(desk); }

} // namespace

void DigitalConsolePanel::Created() {
	ClosesOn({"Ret"});
	for (const char *button : {"1/Button", "2/True"})
		OnClick(button, [this] {
			// The panel stays open when SetsOutFor returns true; otherwise the button is a plain
			// confirmation.
			if (!SetsOutFor(Places::Console)) Close();
		});
	OnClick("1/Watch", [] { Open<PocketWatchPanel>(); });
	OnClick("2/Prop", [this] {
		ConsoleRiddle::UseSunlight();
		Init();
	});
	for (int desk = 1; desk <= ConsoleRiddle::Desks; desk++)
		OnClick(PathOf(desk) + "/Button", [this, desk] {
			ConsoleRiddle::Activate(desk);
			// The desk just lit may have been the last one, so the page is chosen anew and not
			// merely refreshed.
			Init();
		});
	Init();
}

void DigitalConsolePanel::Frame() { ConsoleRiddle::AllActive() ? InitState_2() : WatchDesks(); }

void DigitalConsolePanel::Init() {
	bool isAwake = ConsoleRiddle::AllActive();
	ShowPage(isAwake ? 2 : 1);
	LabelButton(isAwake ? "2/True" : "1/Button", Places::Console, Words::Confirm);
	isAwake ? InitState_2() : SetMaterialInfo();
}

void DigitalConsolePanel::SetMaterialInfo() {
	for (int number = 1; number <= ConsoleRiddle::Desks; number++) {
		ConsoleRiddle::Desk desk = ConsoleRiddle::GetDesk(number);
		std::string path = PathOf(number);
		SetWord(path + "/Button/Text", desk.isActive ? DeskIsLit : Activate);
		// The button looks ready as soon as the desk holds a piece; whether the number is right
		// shows only on pressing.
		ShowAsReady(At(path + "/Button"), !desk.isActive && desk.pieces > 0);
		SetPicture(path + "/Image", LoadSprite::GetCommen(desk.isActive ? "Activate" : "NoActivate"));
		SetPicture(path + "/Piece", LoadSprite::GetMaterialSprite(desk.piece.type, desk.piece.id));
		SetText(path + "/Text", Word(YouHave) + AsText(desk.piece.Owned()));
		SetText(path + "/Num", AsText(desk.pieces));
		SetText(path + "/Name", PropModule::GetPropName(desk.piece.type, desk.piece.id));
	}
}

void DigitalConsolePanel::WatchDesks() {
	for (int desk = 1; desk <= ConsoleRiddle::Desks; desk++) {
		auto press = Find<OnButtonPressed>(PathOf(desk) + "/Piece")->Getstate();
		// Other states leave the desk alone. The first desk with a click or a hold is handled and
		// ends the loop, so at most one desk changes in a frame.
		if (press != OnButtonPressed::Clicked && press != OnButtonPressed::LongPressed) continue;
		press == OnButtonPressed::Clicked ? ConsoleRiddle::PutIn(desk) : LongClickMaterial(desk);
		return SetMaterialInfo();
	}
}

/// A hold is reported in every frame.
void DigitalConsolePanel::LongClickMaterial(int desk) {
	if (!Places::HeroIsAt(Places::Console)) {
		// From afar TakeBack answers with a message, which would come up in each frame of a hold.
		// Holds within a second of the last answer are therefore dropped. At the console there is
		// no such wait.
		if (Clock::Real() - ClickHintST <= 1) return;
		ClickHintST = Clock::Real();
	}
	ConsoleRiddle::TakeBack(desk);
}

void DigitalConsolePanel::InitState_2() {
	bool isLifted = Progress().IsDisperse;
	std::string left = IslandTime(ConsoleRiddle::DispersalLeft());
	SetText("2/3", isLifted ? "" : Format(Word(WantsSunlightOf), Progress().Sunshine_Hour));
	SetText("2/4", isLifted ? Word(ConsoleRiddle::FogHasLifted) : "");
	SetText("2/5", isLifted ? Word(StaysAwayFor) + left : "");
	SetText("2/Hint", isLifted ? "" : Word(InsertSunlight));
	// The slot looks ready only when there is no reason to refuse, the same test that UseSunlight
	// makes on a press.
	ShowAsReady(At("2/Prop"), !ConsoleRiddle::WhyNoFogLifts());
	int held = Progress().CollectSunshine_Hour;
	// A missing collector comes before its content, as an hour may still be recorded without it.
	int state = !ConsoleRiddle::HasCollector()      ? NoCollector
	            : held == ConsoleRiddle::NoSunlight ? CollectorIsEmpty
	                                                : HoldsSunlightOf;
	// An empty collector's text gets the hour that is wanted, the other texts the hour that is
	// held.
	SetText("2/PropHint", Format(Word(state), state == CollectorIsEmpty ? Progress().Sunshine_Hour : held));
}
