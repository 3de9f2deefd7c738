/*
 * Leads the player from putting in a sample through the wait to reading the result. The step is
 * kept in the progress record, not in the panel, so Init() can redraw everything from it after a
 * click. InitState_1() draws page 1 in its empty, waiting or ready form, and page 2 holds the
 * result.
 */
#include "game/world/places/butterflies/TrackerPanel.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/IslandTime.h"
#include "game/items/readers/Reading.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/butterflies/ButterflyRiddle.h"

COMPONENT_NAME(TrackerPanel)

using WorldRecords::Progress;

namespace {
enum : int {
	Tracking = 255,
	IsReady = 256,
	Footprints = 258,
	WhenLocksShow = 259,
	ReadResult = 262,
	InsertSample = 263
};
}

void TrackerPanel::Created() {
	OnClick("Button", [this] { OnClickBtn(); });
	ClosesOn({"Ret"});
	ShowCosts("1/Material", ButterflyRiddle::Sample());
	SetText("2/Hint", Reading::Lines({Footprints, WhenLocksShow}));
	Init();
}

void TrackerPanel::Frame() {
	// Only this stretch changes without a click: the countdown runs, and the result becomes ready.
	if (Progress().IsPutInTracker && !Progress().IsViewTrackerResult) InitState_1();
}

void TrackerPanel::Init() {
	ShowPage(Progress().IsViewTrackerResult ? 2 : 1);
	// Meant for page 2; on page 1 InitState_1() sets the label again to suit its state.
	LabelButton("Button", Places::Tracker, Words::Confirm);
	if (!Progress().IsViewTrackerResult) return InitState_1();
	SetPicture("Icon", LoadSprite::GetMapElement("TrackerReady"));
}

void TrackerPanel::InitState_1() {
	int64_t left = ButterflyRiddle::TrackingLeft();
	// The time left counts only with a sample in, hence isIn in both. With one in, 1 second left
	// still waits and 0 is ready.
	bool isIn = Progress().IsPutInTracker, isReady = isIn && left < 1, waits = isIn && !isReady;
	SetPicture("Icon", LoadSprite::GetMapElement(isReady ? "TrackerReady" : "Tracker")); // by its lamp
	At("1/Material")->Show(!isIn);
	SetText("1/Hint", isReady ? Word(IsReady) : "");
	SetText("1/Time",
	        waits ? Word(Tracking) + Word(Words::OpenBracket) + IslandTime(left, "日时分") + Word(Words::CloseBracket)
	              : "");
	LabelButton("Button", Places::Tracker, waits ? Words::Confirm : isReady ? ReadResult : InsertSample);
}

void TrackerPanel::OnClickBtn() {
	if (SetsOutFor(Places::Tracker)) return;
	if (!Progress().IsPutInTracker) {
		if (!ButterflyRiddle::PutInSample()) return Toast(Words::NotEnough);
	} else if (!Progress().IsViewTrackerResult && ButterflyRiddle::TrackingLeft() < 1) {
		ButterflyRiddle::ReadResult();
	} else {
		// Still waiting, or already read: the button says Confirm in both cases.
		return Close();
	}
	Init();
}
