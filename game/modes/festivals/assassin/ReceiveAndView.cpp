/*
 * Shows rewards in one window that takes three forms: the two columns of the level pass, a single
 * list, or the turntable's prizes with buttons to draw again. Each form starts with Begin, which
 * opens the window and hides the optional parts, and then switches on what it needs.
 */
#include "game/modes/festivals/assassin/ReceiveAndView.h"

#include "game/app/Words.h"
#include "game/items/DropTables.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/assassin/AssassinTaskBook.h"
#include "game/shop/delivery/PurchaseDropModule.h"

COMPONENT_NAME(ReceiveAndView)

using IslandAssassin::HolidyTaskBook;

namespace {

enum { FreeColumn = 3478, AdvancedColumn, WithThePass = 10061 };
constexpr int OnceMore = 3686, TenMore = 3687;

Records<PropInfo> Merged(const Records<PropInfo> &items) {
	Records<PropInfo> merged;
	// Folds the items into a new list, so the caller's own list keeps its entries.
	for (auto &item : items) DropTables::Merge(merged, *item);
	return merged;
}

} // namespace

void ReceiveAndView::Created() {
	SetText("Free/Title", Word(FreeColumn));
	SetText("Advance/Text", Word(Words::Upgrade));
	SetText("Once/Text", Word(OnceMore));
	SetText("Ten/Text", Word(TenMore));
	OnClick("Ret", [this] { node->Show(false); });
	OnClick("Advance", [] { AssassinTaskBook::OnClickAdvance(); });
	PurchaseDropModule::delivered->Add(*this, [this](int, int) {
		// Runs on every delivery, so it goes on only if the pass is advanced now and this window
		// was still offering it.
		if (!HolidyTaskBook::IsAdvanced() || !At("Advance")->Shown()) return;
		At("Advance")->Show(false);
		if (!isPreview) node->Show(false); // what the pass adds is not received yet: it can be claimed below
	});
}

void ReceiveAndView::Begin(bool isView) {
	node->Show(true);
	isPreview = isView;
	SetText("Title", Word(isView ? Words::RewardsInside : Words::YouReceived));
	for (const char *part : {"Free", "Advanced", "All", "Advance", "Once", "Ten"}) At(part)->Show(false);
}

void ReceiveAndView::Init(const Records<PropInfo> &normal, const Records<PropInfo> &advance, bool isView) {
	Begin(isView);
	for (const char *part : {"Free", "Advanced"}) At(part)->Show(true);
	Find<RewardList>("Free/List")->Show(Merged(normal));
	Find<RewardList>("Advanced/List")->Show(Merged(advance));
	SetText("Free/None", normal.empty() ? Word(Words::None) : "");
	bool isOffer = !HolidyTaskBook::IsAdvanced();
	// The offer's title appears only after a claim without the advanced pass; a preview or an
	// advanced pass gets the plain column title.
	SetText("Advanced/Title", Word(isOffer && !isView ? int(WithThePass) : AdvancedColumn));
	At("Advance")->Show(isOffer);
}

void ReceiveAndView::Init_2(const Records<PropInfo> &normal) {
	Begin(false);
	At("All")->Show(true);
	Find<RewardList>("All/List")->Show(Merged(normal));
}

void ReceiveAndView::InitReward(const Records<PropInfo> &prizes, std::function<void(int)> again) {
	// Must come first: it hides both buttons through Begin, and offer then shows those whose price
	// can be met.
	Init_2(prizes);
	auto offer = [&](const char *button, int times) {
		At(button)->Show(IslandAssassin::IslandAssassin::Instance->holidyDraw.Price(times).AreMet());
		node->Find<Button>(button)->click.Set([this, again, times] {
			// Hidden before drawing, so that prizes shown by `again` in this same window are not
			// closed right after.
			node->Show(false);
			again(times);
		});
	};
	offer("Once", 1);
	offer("Ten", 10);
}
