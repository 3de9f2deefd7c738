/*
 * Runs the work desk's screen: a list of recipes, the running order, and links to the furnace and
 * the anvil. A click on a recipe opens its order in ProcessInfoUI, from where OnClickProcess hands
 * it to WorkDesk; ShowWork reads the desk's state anew in each Frame. Questions go through Ask and
 * EndQuestion, which keep the open dialog in `question`. Speeding up depends on two fields, the
 * chosen tab and the number of diamonds, which ShowSpeedUpTab and ShowTimeSaved must have set
 * before the confirm button uses them.
 */
#include "game/world/places/workdesk/ProcessingPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/IslandTime.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/costs/CostLine.h"
#include "game/items/currency/DiamondCount.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/hero/AnvilPanel.h"
#include "game/world/places/ProgressInfo.h"
#include "game/world/places/workdesk/MeltingFurnacePanel.h"
#include "game/world/places/workdesk/WorkDesk.h"
#include "tables/work_desk_def.h"

#include <algorithm>

COMPONENT_NAME(ProcessingPanel)
SCREEN(ProcessingPanel, .world = [] {
	// 0 stops the world while a question or the LoadingPanel is up, 1 lets it run.
	return ProcessingPanel::Me->IsAsking() || LoadPanel::PanelIsActive("LoadingPanel") ? 0.0f : 1.0f; // or is paying
})

namespace {

enum Tab : int { Recipes, Smelting };
enum SpeedUpTab : int { WithDiamonds = 1, WithItem };
constexpr int MostPieces = 1000000;
enum : int {
	ProgressIs = 985,
	CountIs = 986,
	EachTakes = 989,
	AskCancel = 992,
	AskReplace = 993,
	DiamondSaves = 999,
	IsIdle = 1001,
	JobStarted = 15761
};

void ShowInfoOfProduct(const CSV::work_desk_def *recipe) {
	if (recipe)
		PropInfoPanel::Show(recipe->process_item_type(), recipe->process_item_id(), recipe->process_item_quantity());
}

} // namespace

void ProcessingPanel::Created() {
	ClosesOn({"Ret"});
	for (int tab : {Recipes, Smelting}) OnClick("Tips/" + AsText(tab), [this, tab] { ShowTab(tab); });
	OnClick("Links/Furnace", [] { Open<MeltingFurnacePanel>(); });
	OnClick("Links/Anvil", [] { Open<AnvilPanel>(); });
	OnClick("Desk/Icon", [] { ShowInfoOfProduct(WorkDesk::Recipe()); });
	OnClick("Desk/Cancel", [this] { WorkDesk::Recipe() ? AskToGiveUp(AskCancel, WorkDesk::Cancel) : Toast(IsIdle); });
	OnClick("Desk/Fast", [this] { OnClickFastBtn(); });
	OnClick("ProcessInfoUI/Ret", [this] { At("ProcessInfoUI")->Show(false); });
	for (const char *button : {"ReplaceHintUI/False", "SpeedUpUI/False"}) OnClick(button, [this] { EndQuestion(); });
	for (int tab : {WithDiamonds, WithItem})
		OnClick("SpeedUpUI/Tips/" + AsText(tab), [this, tab] { ShowSpeedUpTab(tab); });
	OnClick("SpeedUpUI/True", [this] { OnClickSpeedUpTrueBtn(); });
	Find<CountControl>("SpeedUpUI/Diamonds/Count")->changed.Add([this](int) { ShowTimeSaved(); });
	ListRecipes();
	ShowTab(Recipes);
	ShowWork();
}

void ProcessingPanel::Frame() { ShowWork(); }

void ProcessingPanel::ShowTab(int tab) {
	for (int each : {Recipes, Smelting}) ShowAsTab(At("Tips/" + AsText(each)), each == tab);
	At("Desk")->Show(tab == Recipes);
	At("Links")->Show(tab == Smelting);
}

void ProcessingPanel::ListRecipes() {
	const std::string list = "Desk/Scroll View/Viewport/Content";
	for (const auto &recipe : CSV::work_desk_def::ms_table) {
		PanelUtil::CloneObj(At("Item"), At(list))->name = AsText(recipe.id());
		std::string entry = list + "/" + AsText(recipe.id());
		ShowProduct(entry, recipe);
		// Refers to the row in ms_table itself, so the table must not move its rows while the
		// screen exists.
		OnClick(entry, [this, &recipe] { ShowOrder(recipe); });
	}
}

void ProcessingPanel::ShowProduct(const std::string &path, const CSV::work_desk_def &recipe) {
	SetPicture(path + "/Icon", LoadSprite::GetMaterialSprite(recipe.process_item_type(), recipe.process_item_id()));
	SetText(path + "/Name", PropModule::GetPropName(recipe.process_item_type(), recipe.process_item_id()));
}

void ProcessingPanel::ShowWork() {
	auto *recipe = WorkDesk::Recipe();
	// A need_time of 0 counts as 1 to avoid dividing by 0. With 45 of 120 spent, done is 0.375:
	// the bar fills to that and the text tells 37%.
	float done =
	    recipe ? std::clamp(float(WorkDesk::TimeSpent()) / float(std::max(recipe->need_time(), 1)), 0.f, 1.f) : 0;
	SetText("Desk/Time", Word(Words::TimeLeft) + IslandTime(Duration(WorkDesk::TimeLeft())));
	SetText("Desk/Progress", Word(ProgressIs) + AsText(Truncate(done * 100)) + "%");
	SetText("Desk/Count",
	        Word(CountIs) + Format("{0}/{1}", int64_t(DeskOrder().FinishNum) + DeskOrder().ResidualsNum, DeskOrder().FinishNum));
	SetText("Desk/Num", recipe ? AsText(recipe->process_item_quantity()) : "");
	Find<Image>("Desk/Bar/Image")->fill.amount = done;
	for (const char *part : {"Time", "Progress", "Count", "Bar"}) At(Format("Desk/{0}", part))->Show(recipe);
	Find<Button>("Desk/SpeedUp")->usable = recipe; // it is held, not tapped
	for (const char *button : {"Cancel", "Fast"}) ShowAsReady(At(Format("Desk/{0}", button)), recipe);
	if (recipe) {
		ShowProduct("Desk", *recipe);
	} else {
		// The node still shows the last product when an order ends, so icon and name must both be
		// overwritten.
		SetPicture("Desk/Icon", LoadSprite::GetCommen("Null"));
		SetText("Desk/Name", Word(IsIdle));
	}
	// Changes twice a second: at 3.2 s the doubled time truncates to 6, which is even, and at 3.7
	// s to 7, which is odd.
	bool hammerIsUp = int64_t(Clock::Real() * 2) % 2 == 0;
	At("Desk/Hammer")->Show(DeskOrder().IsSeedUp);
	SetPicture("Desk/Hammer", LoadSprite::GetCommen(hammerIsUp ? "Build_1" : "Build_2"));
}

void ProcessingPanel::Ask(const char *dialog) {
	// Only one dialog is remembered; asking again without EndQuestion would leave the earlier one
	// on view.
	question = At(dialog);
	question->Show(true);
}

void ProcessingPanel::EndQuestion() {
	if (question) question->Show(false);
	question = {};
}

// Orders

void ProcessingPanel::ShowOrder(const CSV::work_desk_def &recipe) {
	At("ProcessInfoUI")->Show(true);
	ShowProduct("ProcessInfoUI", recipe);
	SetText("ProcessInfoUI/Time", Word(EachTakes) + IslandTime(Duration(recipe.need_time())));
	Costs materials = WorkDesk::Materials(recipe);
	ShowCosts("ProcessInfoUI/Material", materials);
	auto count = Find<CountControl>("ProcessInfoUI/Count");
	// The lower limit of 1 keeps the range from being empty when materials are short;
	// OnClickProcess then refuses.
	count->SetRange(1, [materials] { return std::max(materials.TimesMet(MostPieces), 1); }); // the desk works on
	count->Set(1);
	OnClick("ProcessInfoUI/Icon", [&recipe] { ShowInfoOfProduct(&recipe); });
	// Bound anew for each recipe; this relies on OnClick replacing the former handler, or the
	// earlier recipe would be ordered too.
	OnClick("ProcessInfoUI/True", [this, &recipe] { OnClickProcess(recipe); });
}

void ProcessingPanel::OnClickProcess(const CSV::work_desk_def &recipe) {
	int pieces = Find<CountControl>("ProcessInfoUI/Count")->CountInRange();
	// Checked before the question, so that no one is asked to give up an order for one that cannot
	// start.
	if (!WorkDesk::Materials(recipe).Times(pieces).AreMet()) return Toast(Costs::NotEnough);
	if (WorkDesk::Recipe())
		return AskToGiveUp(AskReplace, [this, &recipe, pieces] {
			// The number of pieces was fixed before the question, so the result is looked at again
			// here; ShowOrder then refreshes the costs and sets the count back to 1.
			Toast(WorkDesk::Order(recipe, pieces) ? JobStarted : Costs::NotEnough); // the order stays in view
			ShowOrder(recipe);
		});
	WorkDesk::Order(recipe, pieces);
	At("ProcessInfoUI")->Show(false);
}

// `question` is the text here and hides the field of that name, which Ask and EndQuestion use.
void ProcessingPanel::AskToGiveUp(int question, std::function<void()> confirmed) {
	Ask("ReplaceHintUI");
	SetWord("ReplaceHintUI/Desc", question);
	OnClick("ReplaceHintUI/True", [this, confirmed] {
		// Comes first, so that a question asked by `confirmed` would not be closed at once.
		EndQuestion();
		confirmed();
	});
}

// Speeding up

void ProcessingPanel::OnClickFastBtn() {
	if (!WorkDesk::Recipe()) return Toast(IsIdle);
	Ask("SpeedUpUI");
	auto count = Find<CountControl>("SpeedUpUI/Diamonds/Count");
	count->SetRange(1, [] {
		// Rounds up, so the last diamond may be used only in part: with 150 s left and 60 s each,
		// (150 + 59) / 60 = 3. Owning 2 lowers that to 2, and the limit of 1 keeps the range valid
		// when none is owned.
		int64_t each = std::max(WorkDesk::SecondsForDiamond(), 1), useful = (WorkDesk::TimeLeft() + each - 1) / each;
		return std::max(int(std::min<int64_t>(useful, BackpackModule::GetPropNum(Items::Diamond))), 1);
	});
	count->Set(1);
	Uncovered::Keep(Find<Text>("SpeedUpUI/Diamonds/Held"), DiamondCount::Text);
	SetText("SpeedUpUI/Diamonds/Hint", Format(Word(DiamondSaves), Duration(WorkDesk::SecondsForDiamond())));
	Find<CostLine>("SpeedUpUI/Prop/Material")->Show(WorkDesk::FinishingItem());
	// Called directly, since Set(1) need not report a change when the count already is 1, and
	// SetMoneyNum would then stay as it was.
	ShowTimeSaved();
	ShowSpeedUpTab(WithDiamonds);
}

void ProcessingPanel::ShowSpeedUpTab(int tab) {
	ClickSeedUpUITips = tab;
	for (int each : {WithDiamonds, WithItem}) ShowAsTab(At("SpeedUpUI/Tips/" + AsText(each)), each == tab);
	At("SpeedUpUI/Diamonds")->Show(tab == WithDiamonds);
	At("SpeedUpUI/Prop")->Show(tab == WithItem);
}

void ProcessingPanel::ShowTimeSaved() {
	SetMoneyNum = Find<CountControl>("SpeedUpUI/Diamonds/Count")->CountInRange();
	int64_t left = WorkDesk::TimeLeft(), saved = int64_t(WorkDesk::SecondsForDiamond()) * SetMoneyNum;
	SetText("SpeedUpUI/Diamonds/Time", Duration(left) + "  →  " + Duration(left - saved));
}

void ProcessingPanel::OnClickSpeedUpTrueBtn() {
	if (ClickSeedUpUITips == WithItem) {
		// A missing item leaves the question open; the other outcomes go on to close it below.
		if (!WorkDesk::FinishWithItem()) return Toast(Costs::NotEnough);
	} else if (BackpackModule::GetPropNum(Items::Diamond) < SetMoneyNum) {
		DiamondCount::Refuse();
	} else if (WorkDesk::SecondsForDiamond() > 0) {
		// The time is worked out at the click and captured by value: 2 diamonds at 60 s each skip
		// 120 s, even if SetMoneyNum changes before the action runs.
		Purchase::PayDiamonds(
		    SetMoneyNum, "熔炉加速",
		    [time = int64_t(WorkDesk::SecondsForDiamond()) * SetMoneyNum] { WorkDesk::Skip(time); },
		    [] { return WorkDesk::TimeLeft() < 1; });
	}
	EndQuestion();
}
