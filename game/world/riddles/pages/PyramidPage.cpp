/*
 * Shows a pyramid with one marker per repair point, and lets the player build the present point
 * and speed it up. PyramidRepair holds the rules and works directly on the element's record; this
 * page redraws from that record. After Begin, a started repair and a finished point both lead back
 * to InitRepairData, which rebuilds the whole view and restarts the countdown if a repair is
 * running. The speed-up works outside the page, through the start time in the same record.
 */
#include "game/world/riddles/pages/PyramidPage.h"

#include "game/app/Util.h"
#include "game/app/text/Countdown.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/elements/MaterialConsumptionPanel.h"
#include "tables/pyramid_def.h"
#include "tables/repair_the_pyramid.h"

#include <algorithm>

COMPONENT_NAME(PyramidPage)

namespace {
enum : int { MendIt = 2661, SoFar = 2662, StoneByStone = 2663 };
}

void PyramidPage::Created() {
	PuzzlePage::Created();
	SetText("Title", Word(MendIt));
	SetText("Hint", Word(StoneByStone));
}

bool PyramidPage::Begin(int puzzleID) {
	repair = PyramidRepair::Of(puzzleID, Progress().pyramidData);
	if (repair) InitRepairData();
	return repair.has_value();
}

void PyramidPage::InitRepairData() {
	const CSV::pyramid_def &pyramid = repair->Row();
	// The countdown writes into a marker's text, and the markers are replaced below, so it has to
	// end first.
	StopAll();
	SetText("Progress", Word(SoFar) + AsText(Progress().pyramidData.RepairProgress) + "%");
	auto mended = std::ranges::count(pyramid.repair_point_id(), PyramidRepair::State::Repaired,
	                                 [this](int id) { return repair->StateOf(id); });
	// The picture follows the number of mended points: none gives the plain repair picture, two
	// give the one ending in "_2", and a complete pyramid has a picture of its own.
	ShowPicture(At("Picture"), repair->IsComplete() ? Format("Pyramid/Pyramid_{0}", pyramid.res_after_id())
	                                                : Format("Pyramid/Pyramid_repair_{0}", pyramid.res_before_id()) +
	                                                      (mended > 0 ? Format("_{0}", mended) : ""));
	Util::RemoveChildren(At("Points"));
	for (int id : pyramid.repair_point_id()) AddMarker(*CSV::repair_the_pyramid::Get(id));
	if (repair->IsComplete()) return host->Solved();
	int present = Progress().pyramidData.RepairPointID;
	if (repair->StateOf(present) == PyramidRepair::State::Running)
		Run(UpdateTime(Find<Text>(Format("Points/{0}/Speed/Time", present))));
}

void PyramidPage::AddMarker(const CSV::repair_the_pyramid &point) {
	using enum PyramidRepair::State;
	NodeRef marker = Util::CloneObj(At("Point"), At("Points"));
	// The point's id becomes the marker's name, by which InitRepairData finds the countdown text
	// again.
	marker->name = AsText(point.id());
	marker->SetLocalPos({float(point.position_x()), float(point.position_y())});
	for (auto [part, state] :
	     {std::pair{"Lock", Locked}, {"Build", Buildable}, {"Speed", Running}, {"Finish", Repaired}})
		marker->At(part)->Show(repair->StateOf(point.id()) == state);
	marker->Find<Button>("Lock")->click.Add([&point] { Toast(DescFormat::GetDesc(point.unlock_desc())); });
	marker->Find<Button>("Build")->click.Add([this] { OnClickBuild(); });
	marker->Find<Button>("Speed")->click.Add([this] { OnClickAddSpeed(); });
}

Task PyramidPage::UpdateTime(Ref<Text> time) {
	// The time left is worked out anew each frame, so a start time moved by the speed-up counts at
	// once. A repair that ran out while the page was closed ends at the first check.
	while (repair->SecondsLeft() >= 0) {
		time->text = Countdown(repair->SecondsLeft());
		co_await NextFrame();
	}
	repair->FinishPoint();
	InitRepairData();
}

void PyramidPage::OnClickBuild() {
	// Punish already hurts the hero when it returns a warning, and in that case the materials are
	// not even asked for.
	if (auto warning = repair->Punish()) {
		if (auto hint = Open<SmallHintPanel>()) hint->Init_2(Word(Words::Note), *warning, Word(Words::OK), "", {});
	} else if (auto question = Open<MaterialConsumptionPanel>()) {
		question->Init(Word(MendIt), Word(MendIt), repair->Materials(), [page = Ref(this)] {
			// The answer may come after the page is gone, hence the Ref and this check.
			if (!page) return;
			page->repair->Start();
			page->InitRepairData();
		});
	}
}

static double *RepairStart() {
	auto &pyramid = PlayerData::Me->ThisAdvertisementInfo->widgetNature;
	return pyramid ? &pyramid->puzzleProgress.pyramidData.RepairStartTime : nullptr;
}
static double RepairLeft() {
	// No element, or a start time of 0, means that nothing is running, so nothing is left to
	// shorten.
	if (!RepairStart() || *RepairStart() <= 0) return 0;
	PyramidData &data = PlayerData::Me->ThisAdvertisementInfo->widgetNature->puzzleProgress.pyramidData;
	// Passing the record's own id keeps Of from resetting it as that of another pyramid.
	auto repair = PyramidRepair::Of(data.id, data);
	return !repair || repair->IsComplete() ? 0 : repair->SecondsLeft();
}
static const Aids::Of haste(AdvertisementType::维修金字塔加速, {.start = RepairStart,
                                                                .isOver = [] { return RepairLeft() <= 0; },
                                                                .timeLeft = [] { return Countdown(RepairLeft()); }});

void PyramidPage::OnClickAddSpeed() {
	// The aid finds the start time through this field, so it must be set before the offer opens.
	PlayerData::Me->ThisAdvertisementInfo->widgetNature = nature;
	if (auto offer = Open<AdFunctionPanel>()) offer->Init(AdvertisementType::维修金字塔加速);
}
