/*
 * Plots energy readings land by land and saves a full line of them. Frame calls AddPoint while the
 * shown land is the one the hero stands on and is still unrecorded; AddPoint feeds YLIST, from
 * which DrawGraph places the points and lines. Both the button and AddPoint end in Record, after
 * which EnergyRiddle holds the readings and Frame takes no more there. Created has to clone the
 * graph's nodes before its ResetAtlas draws into them.
 */
#include "game/world/places/islands/EnergyDetectionPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/items/readers/Reading.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/islands/EnergyRiddle.h"
#include "tables/land.h"

#include <cmath>
#include <numbers>

COMPONENT_NAME(EnergyDetectionPanel)
SCREEN(EnergyDetectionPanel, .world = Screen::SlowAsMenu)

namespace {

constexpr double SecondsBetween = 3;
constexpr int FullLine = 16, RecordsByItselfAfter = 50, MostPoints = 20;
enum : int {
	Ending1 = 903,
	Ending2 = 904,
	Ending3 = 905,
	RecordIt = 908,
	NowRecorded = 1002,
	TooFewReadings = 1003,
	NotOnThatLand = 1034,
	Recorded = 1035,
	Measuring = 1048,
	RecordedAlready = 1049,
	AllRecorded = 1058,
	LinesCross = 1059
};

// A reading of 40 at index 2 lands at x 26.5 * 2 - 188 = -135 and y 40 * 2.5 - 110 = -10.
Vec2 PointOf(int index, int reading) { return {26.5f * float(index) - 188, float(reading) * 2.5f - 110}; }
bool IsRecorded(int land) { return !EnergyRiddle::Readings(land).empty(); }

} // namespace

void EnergyDetectionPanel::Created() {
	constexpr int Lands = EnergyRiddle::Lands;
	ClosesOn({"Ret"});
	OnClick("True", [this] { OnClickRecords(); });
	// Adding Lands - 1 keeps the remainder from going negative: land 0 leads to land 2.
	OnClick("Left", [this] { ResetAtlas((PlaceID + Lands - 1) % Lands); });
	OnClick("Right", [this] { ResetAtlas((PlaceID + 1) % Lands); });
	OnClick("FinishUI/True", [this] { OnCloseFinishUI(); });
	if (WorldRecords::Progress().IsFinishEnergyDetectoin) SetWord("Hint", AllRecorded);
	for (int number = 2; number <= MostPoints; number++) {
		PanelUtil::CloneObj(At("Point/1"), At("Point"))->name = AsText(number);
		if (number < MostPoints) PanelUtil::CloneObj(At("Line/1"), At("Line"))->name = AsText(number);
	}
	ResetAtlas(EnergyRiddle::LandHere());
}

void EnergyDetectionPanel::Frame() {
	bool isMeasured = EnergyRiddle::LandHere() == PlaceID && !IsRecorded(PlaceID);
	if (isMeasured && Clock::Real() > NextReading) AddPoint();
	ShowAsReady(At("True"), isMeasured && YLIST.size() == FullLine);
}

void EnergyDetectionPanel::ResetAtlas(int land) {
	int here = EnergyRiddle::LandHere();
	// YLIST is replaced below, so the line begun under his feet is put aside first and comes back
	// when he returns to that land.
	if (PlaceID == here) begun = YLIST;
	PlaceID = land;
	AddPointNum = 0;
	YLIST = land == here && !IsRecorded(land) ? begun : EnergyRiddle::Readings(land);
	if (auto *row = CSV::land::Get(land + 1)) SetDesc("islandName", row->res_name());
	bool isMeasured = land == here && YLIST.size() < FullLine;
	SetWord("True/Text", IsRecorded(land) ? Recorded : isMeasured ? Measuring : RecordIt);
	DrawGraph();
}

void EnergyDetectionPanel::AddPoint() {
	NextReading = Clock::Real() + SecondsBetween;
	// Fifty calls add a reading and the 51st saves the line without a click. ResetAtlas sets the
	// count back to 0, so browsing starts it anew.
	if (AddPointNum++ >= RecordsByItselfAfter) return Record();
	YLIST.push_back(EnergyRiddle::Measure(PlaceID));
	if (YLIST.size() > FullLine) YLIST.erase(YLIST.begin());
	if (YLIST.size() == FullLine) SetWord("True/Text", RecordIt);
	DrawGraph();
}

void EnergyDetectionPanel::DrawGraph() {
	constexpr float LineWidth = 3;
	int count = int(YLIST.size());
	for (int i = 0; NodeRef point : At("Point")->Children()) {
		point->Show(i < count);
		if (i < count) point->SetLocalPos(PointOf(i, YLIST[i]));
		i++;
	}
	for (int i = 0; NodeRef line : At("Line")->Children()) {
		line->Show(++i < count);
		if (i >= count) continue;
		// After ++i this line joins points i - 1 and i, so 16 readings show 15 lines. It sits at
		// their midpoint, as long as their distance and turned by their slope in degrees.
		Vec2 from = PointOf(i - 1, YLIST[i - 1]), to = PointOf(i, YLIST[i]);
		line->SetSize({Distance(from, to), LineWidth});
		line->SetLocalPos((from + to) * 0.5f);
		line->angles.z = std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi_v<float>;
	}
}

void EnergyDetectionPanel::OnClickRecords() {
	if (IsRecorded(PlaceID)) return Toast(RecordedAlready);
	if (EnergyRiddle::LandHere() != PlaceID) return Toast(NotOnThatLand);
	if (YLIST.size() < FullLine) return Toast(TooFewReadings);
	Record();
}

void EnergyDetectionPanel::Record() {
	At("FinishUI")->Show(EnergyRiddle::Record(PlaceID, YLIST));
	SetText("FinishUI/Desc", Reading::Lines({Ending1, Ending2, Ending3}));
	SetWord("True/Text", Recorded);
	Toast(NowRecorded);
}

void EnergyDetectionPanel::OnCloseFinishUI() {
	// FinishState starts at 1, so the first click turns to the second page and the next one closes
	// the panel.
	if (FinishState++ > 1) return Close();
	SetText("FinishUI/Desc", Reading::Lines({AllRecorded, LinesCross}));
}
