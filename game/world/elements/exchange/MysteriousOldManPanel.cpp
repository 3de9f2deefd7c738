/*
 * Shows one special exchange and lets the player make it. Init finds the row of the exchange table
 * through the element, keeps hold of the element's state and fills the panel. Price and outcome
 * come from SpecialExchange, which Rules builds anew for each question; the panel itself chooses
 * between a count control for a plain exchange and a row of hearts for a cultivation. After a
 * press, hearts and materials are drawn again, since the exchange may have changed `Lv`.
 */
#include "game/world/elements/exchange/MysteriousOldManPanel.h"

#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/NumFormat.h"
#include "game/items/PropModule.h"
#include "game/items/costs/CostLine.h"
#include "game/items/info/PropInfoMain.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_exchange_special.h"

COMPONENT_NAME(MysteriousOldManPanel)
SCREEN(MysteriousOldManPanel, .world = Screen::SlowAsMenu)

namespace {
enum : int { Fondness = 219, Offer = 223, AfterHeading = 866 };
// `ExMaxNum` is the upper end of the count control; `Hearts` is how many heart images are looked
// up, from `Hearts/1` to `Hearts/5`.
constexpr int ExMaxNum = 10000, Hearts = 5;
} // namespace

void MysteriousOldManPanel::Created() {
	SetText("Heading", Word(Words::Materials) + Word(AfterHeading));
	SetText("Hearts/Text", Word(Fondness));
	OnClick("Exchange", &MysteriousOldManPanel::OnClickEx);
	OnClick("Ret", &MysteriousOldManPanel::OnClickRet);
}

void MysteriousOldManPanel::Init(MapWidgetNature &info) {
	auto *element = CSV::part_respond_event_def::Get(info.ID);
	// The element's first parameter is the key into the exchange table. If either row is missing,
	// the panel closes at once.
	SpecialTab = element ? CSV::part_respond_exchange_special::Get(Truncate(element->type_para1())) : nullptr;
	if (!SpecialTab) return OnClickRet();
	// Has to come before the Init calls below, since Rules dereferences both this and
	// `SpecialTab`.
	ThisMapWidget = MapElementModule::Hold(info);
	SetText("Title", DescFormat::GetDesc(element->name()));
	auto count = Find<CountControl>("Count");
	count->SetRange(0, ExMaxNum);
	count->Set(1);
	// From now on a new count works out gift and price again; the first time, the call at the end
	// of Init does it.
	count->changed.Set([this](int) { InitMaterial(); });
	InitLeft();
	InitRight();
	InitMaterial();
}

int MysteriousOldManPanel::ExNum() const { return Find<CountControl>("Count")->CountInRange(); }

void MysteriousOldManPanel::InitLeft() {
	int type = SpecialTab->reward_auxiliary_type(), id = SpecialTab->reward_auxiliary_id();
	bool isPlain = Rules().IsPlain();
	Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(type, id);
	SetText("Name", PropModule::GetPropName(type, id));
	SetText("Type", Word(Words::Kind) + PropModule::GetPropTypeDesc(type));
	SetText("Exchange/Text", Word(isPlain ? Words::Exchange : Offer));
	At("Count")->Show(isPlain);
	At("Hearts")->Show(!isPlain);
	InitCultivationProgress();
}

void MysteriousOldManPanel::InitCultivationProgress() {
	if (Rules().IsPlain()) return;
	// The log says that the table asks for more than 5. The loop still draws no more than five
	// hearts.
	if (SpecialTab->train_star_num() > Hearts) Log::Error("表格数据培养进度大于5");
	// With a goal of 4 and `Lv` at 2, hearts 1 to 4 are shown and the fifth is hidden; 1 and 2 get
	// `Hearts_2`, 3 and 4 get `Hearts_1`.
	for (int k = 1; k <= Hearts; k++) {
		auto heart = Find<Image>(Format("Hearts/{0}", k));
		heart->node->Show(k <= SpecialTab->train_star_num());
		heart->sprite = LoadSprite::GetCommen(ThisMapWidget->Lv < k ? "Hearts_1" : "Hearts_2");
	}
}

void MysteriousOldManPanel::InitRight() {
	PropInfoMain::ShowAny(node, SpecialTab->reward_auxiliary_type(), SpecialTab->reward_auxiliary_id());
}

/// What he gives and gets for so many exchanges.
void MysteriousOldManPanel::InitMaterial() {
	// A cultivation takes one payment per press, whatever the hidden count control says.
	int times = Rules().IsPlain() ? ExNum() : 1;
	// Multiplied in 64 bits, as a count of up to 10000 times a large amount may not fit into an
	// int.
	int given = NumFormat::Count(int64_t(times) * SpecialTab->reward_auxiliary_num());
	SetText("Num", Word(Words::Count) + Word(Words::Colon) + AsText(given));
	Find<CostList>("Materials")->Show(Rules().Materials(times));
	// A plain exchange with a count of 0 shows its button as not ready.
	ShowAsReady(At("Exchange"), times > 0);
}

void MysteriousOldManPanel::OnClickEx() {
	if (!SpecialTab) return OnClickRet();
	if (Rules().Exchange(ExNum())) {
		Find<CountControl>("Count")->StartAnew();
		// In a cultivation each payment raises `Lv` by one, so a 0 right after paying means that
		// the row was filled and set back.
		bool isFull = ThisMapWidget->ID == WidgetIds::Crater && ThisMapWidget->Lv == 0;
		if (isFull) return OnClickRet(); // it stirs, and there is something to see
	}
	InitCultivationProgress();
	InitMaterial();
}
