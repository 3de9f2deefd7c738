/*
 * Runs one job in the background, moves a bar while it lasts and hands its outcome to SetResult in
 * a later Frame. The last job admitted is kept outside the panels, so one that was cancelled but
 * still runs blocks the next, even from another panel.
 */
#include "game/save/screens/TransferPanel.h"

#include "engine/base/Global.h"
#include "engine/base/Whim.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/text/DescFormat.h"
#include "game/save/SlotSave.h"

static Global<std::optional<Job<bool>>> last;

void TransferPanel::Start(int titleWord, std::function<bool(Cancelled)> work) {
	Cancel();
	SetText("ProgressUI/Title", DescFormat::GetWorldStockDesc(titleWord));
	At("ProgressUI")->Show(true);
	Find<Image>("ProgressUI/Slider/Image")->fill.amount = 0;
	ProgressSpeed = Whim::Range(1, 4);
	bool isFree = !*last || (*last)->Done();
	SlotSave::End();
	cancelled = std::make_shared<std::atomic<bool>>(false);
	job = Background([work = std::move(work), isFree, cancelled = cancelled] { return isFree && work(cancelled); });
	// A refused job is not remembered: it ends at once and would hide the earlier one that still
	// runs.
	if (isFree) last = job;
}

void TransferPanel::Cancel() {
	if (cancelled) *cancelled = true;
	job.reset();
}

void TransferPanel::HideProgress() { At("ProgressUI")->Show(false); }

void TransferPanel::Frame() {
	if (!job) return;
	auto bar = Find<Image>("ProgressUI/Slider/Image");
	if (bar->fill.amount >= 1) {
		bar->fill.amount = 0;
		ProgressSpeed = Whim::Range(1, 4);
	}
	bar->fill.amount += Clock::Step() * float(ProgressSpeed);
	if (!job->Done()) return;
	bool success = job->Result();
	// Dropped before SetResult, which may then start another job.
	job.reset();
	HideProgress();
	SetResult(success);
}
