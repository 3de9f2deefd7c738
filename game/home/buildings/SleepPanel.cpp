/*
 * Leads the player through the four views of the bed: choosing the hours, sleeping, seeing the
 * gains and waiting. Enter switches the view, and GoOn, called in each frame once there is a bed,
 * moves on when the sleep or the wait is over. The times themselves live in Sleep, so Init can
 * pick up a sleep or a wait that is already going on.
 */
#include "game/home/buildings/SleepPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/text/IslandTime.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/home/buildings/Sleep.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/weather/Daylight.h"
#include "tables/device_def.h"

#include <cmath>

COMPONENT_NAME(SleepPanel)
SCREEN(SleepPanel, .parts = {{"Content/3/Button", Screen::Guided}, {"GuideClickBox", Screen::Guided}})

namespace {

enum { SleepFor = 125, NotTiredFor = 126, AboutSleep = 133, Snoring = 134, RestHere = 11402, RestAtNextLevel };
// The values count on from 38, so ChooseHours is 39, SeeTheGains 40 and Leave 41. They are
// compared with the stored GuideID, so a step put in between would shift those behind it.
enum Steps { BuildTheBed = 38, ChooseHours, SeeTheGains, Leave };

bool IsAsleep() { return PlayerData::GetHero()->heroState.IsSleep; }
int &GuideStep() { return PlayerData::Me->explorationSchedule->GuideID; }

/// How much more a night in a bed gives and takes, in percent.
int MoreRestIn(const CSV::device_def &bed) { return int(std::lround(Sleep::BonusIn(bed) * 100)); }

std::string AboutRest(const CSV::device_def &bed) {
	auto *next = bed.upgrade_device_id() > 0 ? CSV::device_def::Find(bed.upgrade_device_id()) : nullptr;
	// The bonus is a share and is shown in rounded percent, 0.35 as 35. At the highest level the
	// part about the next one is left out.
	return Word(AboutSleep) + "\n" + Format(Word(RestHere), MoreRestIn(bed)) +
	       (next ? Format(Word(RestAtNextLevel), MoreRestIn(*next)) : "");
}

// Goes through the whole table, so of several beds found the one in the last row wins; null when
// there is none.
FunctionBuild *TheBed() {
	FunctionBuild *bed = nullptr;
	for (const auto &row : CSV::device_def::ms_table)
		if (auto *build = row.device_type() == DeviceType::Bed ? BuildGenerate::GetFunctionBuild(row.id()) : nullptr)
			bed = build;
	return bed;
}

} // namespace

void SleepPanel::Created() {
	BuildingPanel::Created();
	for (int hours : Sleep::HourChoices) {
		// The buttons are named after their hours, so a new entry in HourChoices needs a node with
		// that number.
		SetText(Format("Content/1/{0}/Text", hours), Format(Word(SleepFor), hours));
		OnClick(Format("Content/1/{0}", hours), [this, hours] { OnClickSleepBtn(hours); });
	}
	SetText("Content/2/Text", Word(Snoring));
	SetText("Content/3/Button/Text", Word(Words::Confirm));
	OnClick("Content/3/Button", [this] { Enter(Rested); });
	OnClick("GuideClickBox", [this] { Enter(Rested); }); // lies on that button while the tutorial points at it
}

void SleepPanel::Init(FunctionBuild *bed) {
	Sleep::CorrectTimes();
	// A building of another type is treated like null and replaced by the bed of the home.
	if (!ShowBuilding(bed && bed->Type == DeviceType::Bed ? bed : TheBed())) {
		PlayerData::GetHero()->heroState.IsSleep = false; // nothing else would ever wake him
		return;
	}
	Find<Image>("Content/Picture")->sprite = SkinInfo::PictureOf(Device());
	SetText("Content/1/Hint", AboutRest(Device()));
	// Sleep is asked about first, since the wait only means something once he is awake. The view
	// of the gains is not reached from here, only through the end of a sleep.
	Enter(IsAsleep() ? Sleeping : Sleep::CoolDownLeft() < 1 ? Choosing : Rested);
}

void SleepPanel::Enter(State next) {
	state = next;
	// The numbers of State are also the names of the nodes, so they have to stay without gaps.
	for (int view = Choosing; view <= Rested; view++) At(Format("Content/{0}", view))->Show(view == state);
	ShowMaterials();
	if (state == Awake) SetText("Content/3/Text", Sleep::Gains());
	if (state == Sleeping) Find<Image>("Content/2/Slider/Image")->fill.amount = 0;
	// Fills in the time left without waiting for a frame. If the wait is already over, this goes
	// straight on to Choosing, where GoOn does nothing, so the two do not call each other
	// endlessly.
	if (state == Rested) GoOn();
}

void SleepPanel::ShowMaterials() {
	InitTop();
	bool isReady = ThisBuild->IsBuild && !IsWorking();
	// The buttons only look unready; a tap on one while the bed is unbuilt still gets the text
	// that says so.
	for (int hours : Sleep::HourChoices) ShowAsReady(At(Format("Content/1/{0}", hours)), isReady);
}

void SleepPanel::Frame() {
	BuildingPanel::Frame();
	// Entering a view reads ThisBuild, so nothing may move on without one.
	if (ThisBuild) GoOn();
	At("Content/Day")->Show(Daylight::Brightness() > 0.5f);
	At("GuideClickBox")->Show(GuidePanel::Me && GuideStep() == SeeTheGains);
}

void SleepPanel::GoOn() {
	if (state == Sleeping) {
		Find<Image>("Content/2/Slider/Image")->fill.amount = Sleep::Progress();
		// If something else has cleared IsSleep, the sleep ends early too, and End counts the
		// hours up to now.
		if (Sleep::Progress() < 1 && IsAsleep()) return;
		Sleep::End();
		Enter(Awake);
	} else if (state == Rested) {
		if (Sleep::CoolDownLeft() < 1) return Enter(Choosing);
		SetText("Content/4/Text", Format(Word(NotTiredFor), IslandTime(Sleep::CoolDownLeft())));
	}
}

void SleepPanel::OnClickSleepBtn(int hours) {
	if (!ThisBuild || !Accepts()) return;
	if (!ThisBuild->IsBuild) return Toast(NotBuilt);
	// Begin has to set IsSleep before the next GoOn, which would otherwise end the sleep at once.
	Sleep::Begin(ThisBuild->ID, hours);
	Enter(Sleeping);
}

Vec3 SleepPanel::GetGuidePosition(int GuideID) const {
	if (!ThisBuild) return PositionOf({});
	bool isBuilt = ThisBuild->IsBuild;
	if (GuideID == BuildTheBed && !isBuilt) return PositionOf(At("Top/Button"));
	// Asking for the position also moves the tutorial on when the bed already stands. GuideID
	// still holds the old step, so this call points at nothing and the next one finds the new
	// target.
	if (GuideID == BuildTheBed) GuideStep() = IsAsleep() ? SeeTheGains : ChooseHours;
	if (GuideID == ChooseHours && isBuilt) return PositionOf(At("Content/1/2"));
	if (GuideID == SeeTheGains && !IsAsleep()) return PositionOf(At("GuideClickBox"));
	if (GuideID == Leave && isBuilt) return PositionOf(At("Ret"));
	return PositionOf({});
}
