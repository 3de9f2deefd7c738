/*
 * Spends items that shorten the exploration, either for the present round or for the whole
 * journey. A button picks the scope, Choose the kind of item, and the counter how many;
 * OnClickPropTrue then uses them or leads to the shop. The scope only limits how many can be
 * chosen through TimeLeft and MostUseful, and SpeedUp::Use is not told of it.
 */
#include "game/modes/lost_land/run/LostLandSpeedUpPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/modes/lost_land/run/SpeedUp.h"
#include "game/modes/lost_land/shop/LostLandShopPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/CountControl.h"

#include <algorithm>
#include <cmath>

COMPONENT_NAME(LostLandSpeedUpPanel)
SCREEN(LostLandSpeedUpPanel, .taps = Screen::Guided)

static std::string OnTheClock(double seconds) { return TimeFormat::GetTimeFormat_2(int64_t(seconds), "时分秒", ":"); }

void LostLandSpeedUpPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Round/Button", [this] { ShowItems(Round); });
	OnClick("Whole/Button", [this] { ShowItems(Whole); });
	OnClick("Items/False", [this] { At("Items")->Show(false); });
	OnClick("Items/True", [this] { OnClickPropTrue(); });
	count = Find<CountControl>("Items/Count");
	// The upper limit is a function because the time left and the number owned change while the
	// panel is open.
	count->SetRange(1, [this] { return MostUseful(); });
	count->changed.Add([this](int) { ShowCount(); });
	for (int i = 0; i < SpeedUp::Kinds(); i++) {
		NodeRef entry = Util::CloneObj(At("Items/Item"), At("Items/List"));
		// The name is the index of the kind, by which Choose finds the entry to mark.
		entry->name = AsText(i);
		entry->Find<Image>("Image")->sprite =
		    LoadSprite::GetMaterialSprite(SpeedUp::Item(i).type, SpeedUp::Item(i).id, -1);
		entry->Find<Button>("")->click.Set([this, i] { Choose(i); });
	}
	At("Items")->Show(false);
	Uncovered::screens->Add(*this, [this] { // more were bought
		if (At("Items")->Shown()) ShowCount();
	});
}

double LostLandSpeedUpPanel::TimeLeft(Scope scope) const {
	double whole = scope == Whole ? LostLandModule::GetResidualsTime() : 0;
	// When nothing is left of the whole journey, the time of the round stands in for it.
	return whole > 0 ? whole : LostLandModule::GetThisRoundTime();
}

void LostLandSpeedUpPanel::Frame() {
	// Once the exploration is over there is nothing left to shorten.
	if (Land().IsFinishExplore) return LoadPanel::ClosePanel(node);
	SetText("Round/Time", OnTheClock(TimeLeft(Round)));
	SetText("Whole/Time", OnTheClock(TimeLeft(Whole)));
}

void LostLandSpeedUpPanel::ShowItems(Scope scope) {
	ClickType = scope;
	At("Items")->Show(true);
	// Opening the list again keeps the last kind chosen; a negative index becomes the first kind.
	Choose(std::max(ClickIndex, 0));
}

void LostLandSpeedUpPanel::Choose(int index) {
	ClickIndex = index;
	for (const NodeRef &entry : At("Items/List")->Children()) entry->At("Click")->Show(entry->name == AsText(index));
	count->Set(1);
	// Called here as well, because the number owned and the time saved depend on the kind even if
	// the count was 1 before.
	ShowCount();
}

/// As many as there are, but none that would be wasted. Whoever has none is sent to the shop for one.
int LostLandSpeedUpPanel::MostUseful() const {
	// With 100 seconds left and items worth 60, two are wanted: owning five allows 2, owning one
	// allows 1. The smaller number is taken before the conversion to int, so a very long time
	// cannot overflow it.
	double wanted = std::ceil(TimeLeft(ClickType) / SpeedUp::Worth(ClickIndex));
	return std::max(int(std::min(double(SpeedUp::Item(ClickIndex).Owned()), wanted)), 1);
}

void LostLandSpeedUpPanel::ShowCount() {
	enum : int { Saves = 1129 };
	SetText("Items/Owned", Word(Words::YouHave) + AsText(SpeedUp::Item(ClickIndex).Owned()));
	SetText("Items/Saves",
	        Word(Saves) + Word(Words::Colon) + OnTheClock(double(SpeedUp::Worth(ClickIndex)) * count->Count()));
}

void LostLandSpeedUpPanel::OnClickPropTrue() {
	enum : int { TooFew = 2146 };
	constexpr int Regulars = 3, SpeedUpGoods = 432;
	// The counter never goes below 1, so this is where a player without any ends up. The panel
	// stays open under the shop, and the listener in Created refreshes the number owned on return.
	if (SpeedUp::Item(ClickIndex).Owned() < count->Count()) {
		Toast(TooFew);
		if (auto shop = Open<LostLandShopPanel>()) shop->Init(Regulars, SpeedUpGoods);
		return;
	}
	// If nothing was used the panel stays as it is, without a message from here.
	if (!SpeedUp::Use(ClickIndex, count->Count())) return;
	Toast(Words::SpedUp);
	if (LostLandExplorePanel::Me) LostLandExplorePanel::Me->FollowHero();
	LoadPanel::ClosePanel(node);
}
