/*
 * Shows a returning player how long he was away. Init sets the clock to the moment he left and
 * starts two tasks, one that runs the hands on by the counted minutes and one that swings the
 * pendulum. When the hands have come to rest, or on a click, ShowHint swaps the clock for the
 * text. Frame hides the content while another panel has the screen, and WorldSpeed reads that same
 * visibility to decide whether the world stands still.
 */
#include "game/world/entry/OfflinePanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/MainTaskAnimation.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/worldmap/FocusingAnimation.h"

#include <algorithm>
#include <cmath>

COMPONENT_NAME(OfflinePanel)
SCREEN(OfflinePanel, .world = OfflinePanel::WorldSpeed)

Global<Ref<OfflinePanel>> OfflinePanel::Me;

void OfflinePanel::Created() {
	Me = this;
	hourHandTrans = At("Content/Clocks/HourHand");
	minuteHandTrans = At("Content/Clocks/MinuteHand");
	plummetTrans = At("Content/Clocks/Plummet");
	OnClick("Content/Hint/Ret", &OfflinePanel::OnClose);
	OnClick("Content/Clocks", &OfflinePanel::OnClickPass);
	At("Content/Clocks")->Show(true);
	At("Content/Hint")->Show(false);

	SetText("Content/Hint/AddBtn/Text", DescFormat::GetWorldStockDesc(2769));
	OnClick("Content/Hint/AddBtn", [] { Open<DayAndWeekTaskPanel>(); });
	// Runs once now and again after each delivery, so the button goes as soon as a bought month
	// card runs.
	auto offerCard = [this] { At("Content/Hint/AddBtn")->Show(!MonthCardManager::Runs()); };
	PurchaseDropModule::delivered->Add(*this, [offerCard](int, int) { offerCard(); });
	offerCard();
}

void OfflinePanel::Frame() {
	bool isFree = !PlotPanel::Me && !MainTaskAnimation::Me && !HintPlotPanel::Me && !GuidePanel::Me &&
	              !LoadPanel::ExistenceOtherPanel("OfflinePanel") &&
	              !(FocusingAnimation::Me && FocusingAnimation::Me->ing);
	At("Content")->Show(isFree);
}

void OfflinePanel::Init(int64_t lastOfflineTime, int counted, int real) {
	minute = counted;
	realMinute = real;
	hadCard = MonthCardManager::RanOn(int(lastOfflineTime / 86400));
	auto minutesOfDay = float(lastOfflineTime % 86400 / 60);
	// The hour hand turns half a degree a minute: 06:00 is minute 360 and gives -180 degrees.
	TurnTo(-minutesOfDay / 2);
	// A second Init would otherwise leave two tasks turning the same hands.
	Stop(hands);
	Stop(pendulum);
	hands = Run(RotationToAngle(float(minute) / 2));
	pendulum = Run(Swing());
}

/// Angles run against the clock.
void OfflinePanel::TurnTo(float hourHand) {
	hourHandTrans->angles.z = hourHand;
	// Twelve turns for one of the hour hand; the remainder keeps the angle within one turn.
	minuteHandTrans->angles.z = std::fmod(hourHand * 12, 360.0f);
}

/// The hour hand runs on by so many degrees, and slowly comes to rest.
Task OfflinePanel::RotationToAngle(float rotationAngle) {
	constexpr float SlowFrom = 15, Arrived = 0.02f; // degrees to go
	float origin = hourHandTrans->angles.z;
	for (float left = rotationAngle; left >= Arrived;) {
		co_await NextFrame();
		// Full speed until 15 degrees are left, then less, but never under a tenth: with 7.5 to go
		// it is 0.55 of 15, or 8.25 degrees a second.
		float speed = rotationSpeed * (0.1f + 0.9f * std::min(left / SlowFrom, 1.0f));
		left -= speed * Clock::Step();
		TurnTo(origin - (rotationAngle - left));
	}
	// The last step may fall short or go too far, so the hand is set on the exact angle.
	TurnTo(origin - rotationAngle);
	co_await Seconds(1);
	ShowHint();
}

Task OfflinePanel::Swing() {
	constexpr float Widest = 30;
	for (float angle = 0, direction = 1;; co_await NextFrame()) {
		angle = std::clamp(angle + direction * plummetTotationSpeed * Clock::Step(), -Widest, Widest);
		// The clamp yields exactly 30 or -30 at the ends, which is why comparing floats for
		// equality works here.
		if (std::abs(angle) == Widest) direction = -std::copysign(1.0f, angle);
		plummetTrans->angles.z = angle;
	}
}

void OfflinePanel::OnClickPass() {
	// Otherwise the task would go on turning hidden hands and call ShowHint a second time.
	Stop(hands);
	ShowHint();
}

void OfflinePanel::ShowHint() {
	Stop(pendulum);
	At("Content/Clocks")->Show(false);
	At("Content/Hint")->Show(true);

	// One minute away is 24 in the world: 90 counted minutes become 2160, a day and 12 hours.
	std::string passed = GetTimeStr(minute * 24);
	// Here not all of the absence counts, and the world's time is told in whole days, one for each
	// 60 counted minutes.
	if (minute < realMinute)
		passed = AsText(minute / 60) + DescFormat::GetWorldStockDesc(Words::DaysUnit) + "(" +
		         DescFormat::GetWorldStockDesc(2727) + ")";
	SetText("Content/Hint/Text1", Format(DescFormat::GetWorldStockDesc(2726), GetTimeStr(realMinute), passed));
	bool cardEnded = *MonthCardManager::IsKnown && !*MonthCardManager::IsBuyMonthCard && hadCard;
	SetText("Content/Hint/Text2",
	        DescFormat::GetWorldStockDesc(2728) + (cardEnded ? "\n" + DescFormat::GetWorldStockDesc(11160) : ""));
}

std::string OfflinePanel::GetTimeStr(int minute) {
	int days = minute / 1440, hours = minute % 1440 / 60, minutes = minute % 60;
	std::string text;
	if (days) text += AsText(days) + DescFormat::GetWorldStockDesc(Words::DaysUnit);
	// A zero is written between days and minutes: 1445 gives 1 day, 0 hours, 5 minutes, while 1440
	// gives the day alone.
	if (hours || (days && minutes)) text += AsText(hours) + DescFormat::GetWorldStockDesc(Words::HoursUnit);
	if (minutes) text += AsText(minutes) + DescFormat::GetWorldStockDesc(Words::MinutesUnit);
	return std::string(Trim(text)); // English units end with a blank
}

void OfflinePanel::OnClose() { LoadPanel::ClosePanel("OfflinePanel"); }
