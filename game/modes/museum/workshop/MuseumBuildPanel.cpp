/*
 * Shows one thing of the museum and, in build mode, makes it. Init collects up to two recipes from
 * the decoration's row, or one from the coin table, and falls back to viewing when there is no
 * main recipe. Count, chosen recipe and shown costs then depend on each other: a new count redraws
 * the costs, and a new recipe first brings the count into range. OnClickBuild pays first, and the
 * callback gives the things, tells the caller and refreshes the panel.
 */
#include "game/modes/museum/workshop/MuseumBuildPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/collection/MuseumPayment.h"
#include "game/modes/museum/collection/MuseumPicture.h"
#include "game/modes/museum/reports/Asking.h"
#include "game/modes/museum/workshop/CurrencySynthesis.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "tables/decoration_def.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumBuildPanel)
SCREEN(MuseumBuildPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}, {"True", Screen::Free}})

static constexpr int MostAtOnce = 100;

void MuseumBuildPanel::Created() {
	count = Find<CountControl>("Center");
	// Stays at 1 when the materials do not suffice for a single one, so the range is not empty and
	// the costs of one can be shown.
	count->SetRange(1, [this] { return std::max(GetSelectMaxCount(), 1); });
	count->changed.Add(*this, [this](int) { InitMaterial(); });
	OnClick("Build", [this] { OnClickBuild(); });
	OnClick("ReplaceMaterial", [this] { OnClickReplaceMaterial(); });
	OnClick("Ret", &MuseumBuildPanel::OnClose);
	OnClick("True", &MuseumBuildPanel::OnClose);
}

void MuseumBuildPanel::Init(OpenType openType, const MuseumProp &prop, std::function<void()> built) {
	enum { Appeal = 3078, Grade = 3079, Best = 3138 };
	this->openType = openType;
	this->prop = prop;
	this->built = std::move(built);
	SetText("Title", PropModule::GetPropName(prop.Type, prop.ID));
	SetText("Desc", PropModule::GetPropDesc(prop.Type, prop.ID));
	ShowPicture(Find<Image>("Image"), prop);

	auto line = [](int text, const std::string &value) { return Word(text) + Word(Words::Colon) + value; };
	auto type = PlaceTypeOf(prop.Type);
	if (auto thing = type ? PlaceObject::Find(*type, prop.ID) : std::nullopt) {
		bool isMade = type == PlaceType::Decoration;
		SetText("FavoriteValue", line(Appeal, AsText(thing->score) + (isMade ? "" : " / " + AsText(thing->score2))));
		// Levels count from 0 and are shown from 1: an lv of 2 with a MaxLv of 4 reads as grade 3,
		// best 5. The lv of a coin recipe starts at 1 and is shown as it is.
		std::string best = isMade ? "" : Format(" ({0}{1})", Word(Best), MuseumCollection::MaxLv(*thing) + 1);
		SetText("Quality", line(Grade, AsText(thing->lv + 1) + best));
	}
	// Flag decorations get no recipe and so can only be viewed. Coins have no place type, which is
	// why their table is asked only then.
	if (type == PlaceType::Decoration && !MuseumFlags::IsFlagDecoration(prop.ID)) {
		auto &row = *CSV::decoration_def::Get(prop.ID);
		material = Costs::Of(row.item_type(), row.item_id(), row.item_num());
		replaceMaterial = Costs::Of(row.replace_item_type(), row.replace_item_id(), row.replace_item_num());
	} else if (auto recipe = type ? nullptr : CurrencySynthesis::Of(prop.ID)) {
		SetText("FavoriteValue", "");
		SetText("Quality", line(Grade, AsText(recipe->lv)));
		material = recipe->Consumed();
	}
	// Entries with a type below 1 are no costs. They have to go before the tests for empty, or a
	// recipe made of them alone would count as one.
	for (Costs *recipe : {&material, &replaceMaterial})
		std::erase_if(*recipe, [](const Cost &cost) { return cost.type < 1; });
	// Changes the member and not the parameter of the same name; what follows has to read
	// this->openType.
	if (material.empty()) this->openType = View;

	bool builds = this->openType == Build;
	for (const char *part : {"Build", "Center"}) At(part)->Show(builds);
	At("True")->Show(!builds);
	At("ReplaceMaterial")->Show(builds && !replaceMaterial.empty());
	At("ReplaceMaterial/Checkmark")->Show(false);
	count->Set(1);
	InitMaterial();
}

// Depends on the recipe chosen at the moment, so the end of the range moves when the player
// switches.
int MuseumBuildPanel::GetSelectMaxCount() const { return Recipe().TimesMet(MostAtOnce); }

/// Without what the player has of it, where nothing is made.
static void ShowNeeded(Ref<CostList> list, const Costs &costs) {
	// The lines have to be there before their numbers can be replaced.
	list->Show(costs);
	for (int i = 0; i < int(costs.size()); i++) list->Line(i)->node->Find<Text>("Num")->text = AsText(costs[i].count);
}

// Build mode shows the chosen recipe for the whole count: at 3 coins each, a count of 4 shows 12.
// View mode shows both recipes for a single piece.
void MuseumBuildPanel::InitMaterial() {
	At("Material/Or")->Show(openType == View && !replaceMaterial.empty());
	auto main = Find<CostList>("Material/Main");
	if (openType == Build) return main->Show(Recipe().Times(count->Count()));
	ShowNeeded(main, material);
	ShowNeeded(Find<CostList>("Material/Replace"), replaceMaterial);
}

void MuseumBuildPanel::OnClickReplaceMaterial() {
	useReplaceMaterial = !useReplaceMaterial;
	At("ReplaceMaterial/Checkmark")->Show(useReplaceMaterial);
	// The other recipe may allow fewer: a count of 10 comes down to 4 when its materials suffice
	// for 4. The costs are redrawn in any case, since they differ even at the same count.
	count->Set(count->CountInRange());
	InitMaterial();
}

void MuseumBuildPanel::OnClickBuild() {
	enum { Made = 3060 };
	// A locked decoration answers with its condition before anything is paid.
	if (PlaceTypeOf(prop.Type) == PlaceType::Decoration)
		if (std::string condition = MuseumCollection::LockedUntil(prop.ID); !condition.empty()) return Tell(condition);
	// The order is copied, since the panel may be changed or closed before the payment is through.
	// Things that were paid for are given even without the panel.
	PayCosts(Recipe().Times(count->Count()), "博物馆建造",
	         [num = count->Count(), prop = prop, replaces = useReplaceMaterial, built = built,
	          self = Ref<MuseumBuildPanel>(this)] {
		         auto type = PlaceTypeOf(prop.Type);
		         DropModule::AddDropProp(prop.Type, prop.ID, num, DropPropWay::其他);
		         std::string name = PropModule::GetPropName(prop.Type, prop.ID);
		         if (type) name += "_" + AsText(PlaceObject::Find(*type, prop.ID)->lv);
		         const char *action = !type ? "装饰币升级" : replaces ? "使用服饰币建造" : "建造";
		         TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", action, name);
		         Toast(Made);
		         // Runs before the test of self, so the screen that asked learns of the new things
		         // even when this panel is closed.
		         if (built) built();
		         if (!self) return;
		         // There are fewer materials now. With 7 coins at 3 each, making 2 leaves 1 coin,
		         // and the count goes back to 1.
		         self->count->Set(self->count->CountInRange());
		         self->InitMaterial();
	         });
}

}
