/*
 * Lets the player sow a plant, shorten its growth and take the grapes, with the saved plot as the
 * only record of what grows. Sowing and speeding up ask first through Ask, and the answer looks at
 * the plot again, because time goes on while the question is open. Frame harvests a ripe plant by
 * itself, unless a question, a payment or the tutorial holds it back. The tutorial starts with an
 * emptied plot, costs nothing and ends with a forced harvest.
 */
#include "game/modes/volcanic_island/VolcanicIsland_ViticulturePanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/riddles/IslandElement.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/elements/MapWidgetDescPanel.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"
#include "tables/part_respond_event_def.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_ViticulturePanel)
SCREEN(VolcanicIsland_ViticulturePanel, .taps = Screen::Pausing)

namespace {

// Names without a number count on from the one above: AskToSow is 2782 and ForFree 2786. A new
// name put between them would shift the texts of those after it.
enum : int {
	WithDiamonds = 994,
	SpeedUp = 1124,
	WithAdvert = 1541,
	HarvestForDiamonds = 2781,
	AskToSow,
	Sown,
	AskToFertilize,
	HarvestNow,
	ForFree,
	AdvertRipens = 2798
};
constexpr int Price = 20, FirstStep = 3200;
// 300 seconds make 5 minutes a step. An advert is worth two steps, so 10 minutes.
constexpr int MinutesEach = Viticulture::AccelerateTIme / 60, PerAdvert = 2;

Viticulture &Plot() { return VolcanicIsland::Instance->viticulture; }
const CSV::part_respond_event_def &Vine() { return *CSV::part_respond_event_def::Get(Viticulture::WidgetID); }
Cost Seed() { return {Vine().open_auxiliary_type(), Vine().open_auxiliary_id(), Vine().open_auxiliary_num()}; }
Cost Fertilizer() { return {Viticulture::FertilizerType, Viticulture::FertilizerID, 1}; }

void Accelerate(int times) {
	// The plant may be gone by the time an advert is over. Then nothing is sped up and no message
	// claims it.
	if (!Plot().IsSown()) return;
	while (times-- > 0) Plot().Accelerate();
	Toast(Words::SpedUp);
}

void Report(const char *what) { IslandElement::Report("葡萄种植地", what); }

const Aids::Of haste(AdvertisementType::火山岛葡萄种植加速, {.give = [](int, Aids::Way) {
	                     Accelerate(PerAdvert);
	                     Report("广告加速");
                     }});

void Close() { LoadPanel::ClosePanel("VolcanicIsland_ViticulturePanel"); }

/// All that a harvest brings and notes, at once. The tutorial's brings nothing.
void Harvest(bool forceHarvest, bool isTutorial) {
	// Taken out in the tutorial as well, so the plot is empty afterwards, but those grapes are
	// dropped.
	auto grapes = Plot().Harvest(forceHarvest);
	if (!isTutorial) {
		IslandElement::Give(grapes, IslandElement::YouGet);
		IslandElement::Complete(Viticulture::WidgetID);
		Report("种出葡萄");
	}
	Close();
}

void Ask(std::string question, std::function<void()> confirmed) {
	if (auto panel = Open<SmallHintPanel>())
		panel->Init_2(Word(Words::Note), std::move(question), Word(Words::Confirm), Word(Words::Cancel),
		              std::move(confirmed));
}

std::string Free() { return " (" + Word(ForFree) + ")"; }

} // namespace

void VolcanicIsland_ViticulturePanel::Created() {
	// Hidden until Init, so that the description can come first without the plot showing behind
	// it.
	At("Content")->Show(false);
	SetText("Content/Title", DescFormat::GetDesc(Vine().name()));
	SetText("Content/1/Button/Text", DescFormat::GetDesc(Vine().button_process()));
	SetText("Content/2/Button1/Text",
	        PropModule::GetPropName(Fertilizer().type, Fertilizer().id) + "\n" + Word(SpeedUp));
	SetText("Content/2/Button2/Text", Word(WithDiamonds));
	SetText("Content/2/Button3/Text", Word(WithAdvert));
	OnClick("Content/Ret", Close);
	OnClick("Content/1/Material", [] { PropInfoPanel::ShowOwned(Seed()); });
	OnClick("Content/1/Button", [this] { OnClickPlant(); });
	OnClick("Content/2/Button1", [this] { OnClickFertilizerAccelerate(); });
	OnClick("Content/2/Button2", [this] { OnClickDiamondAccelerate(); });
	OnClick("Content/2/Button3", [this] { OnClickADAccelerate(); });
}

void VolcanicIsland_ViticulturePanel::FirstFrame() {
	// The flag is set only by FinishGuide, so a lesson broken off starts from the beginning. What
	// was sown in it is cleared, because the first step needs an empty plot.
	if (!Plot().isFinishGuide) {
		guide = true;
		Plot().plantUnitList.clear();
		GuidePanel::Begin(FirstStep);
	}
	if (Plot().IsSown()) return Init(true);
	// The screen may be closed before the callback runs. The reference is then empty and nothing
	// happens; the other callbacks that need the screen do the same.
	auto begin = [self = Ref(this)] {
		if (self) self->Init(true);
	};
	if (auto description = Open<MapWidgetDescPanel>()) description->Init(Viticulture::WidgetID, begin, Close);
}

void VolcanicIsland_ViticulturePanel::Init(bool isStartCall) {
	At("Content")->Show(true);
	At("Content/1")->Show(!Plot().IsSown());
	At("Content/2")->Show(Plot().IsSown());
	Plot().IsSown() ? ShowGrowing(isStartCall) : ShowSowing();
}

void VolcanicIsland_ViticulturePanel::ShowSowing() {
	Cost seed = Seed();
	SetText("Content/1/Text", DescFormat::GetDesc(Vine().desc_begin()));
	// The text is given as a function, so the count can be read again after seeds were bought
	// elsewhere. With none of one seed, "0/1" stands in red.
	Uncovered::Keep(Find<Text>("Content/1/Material/Text"), [seed] {
		std::string count = Punctuation::Bracketed(Format("{0}/{1}", seed.Owned(), seed.count));
		return PropModule::GetPropName(seed.type, seed.id) + (seed.IsMet() ? count : InRed(count));
	});
	Find<Image>("Content/1/Material/Icon")->sprite = LoadSprite::GetMaterialSprite(seed.type, seed.id);
}

void VolcanicIsland_ViticulturePanel::ShowGrowing(bool isStartCall) {
	// Right after the tutorial's sowing both conditions are false, and only the diamond button is
	// left, which is the one the lesson points at.
	for (const char *button : {"Content/2/Button1", "Content/2/Button3"})
		At(button)->Show(Plot().isFinishGuide || isStartCall);
	SetText("Content/2/Text", DescFormat::GetDesc(Vine().desc_process()));
	SetText("Content/2/Text2", Plot().GetResidueTime());
}

void VolcanicIsland_ViticulturePanel::Frame() {
	// While a payment runs, the plant must not be harvested automatically, or the payer would find
	// the plot empty. The flag falls as soon as the loading screen is gone.
	if (isPaying && LoadPanel::PanelIsActive("LoadingPanel")) return;
	isPaying = false;
	if (!Plot().IsSown()) return;
	bool isAsked = SmallHintPanel::Me || AdvertisementHintPanel::Me;         // ripe grapes wait for the answer
	// IsRipe is asked first, so ripeness is noted even while a question delays the harvest. The
	// harvest closes the screen, hence the return.
	if (Plot().IsRipe() && !isAsked && !guide) return Harvest(false, false); // the lesson ends with its own harvest
	SetText("Content/2/Text2", Plot().GetResidueTime());
}

void VolcanicIsland_ViticulturePanel::OnClickPlant() {
	std::string question =
	    Format(Word(AskToSow), int(Viticulture::PlantCount), PropModule::GetPropName(Seed().type, Seed().id));
	Ask(question + (guide ? Free() : ""), [self = Ref(this)] {
		if (self) self->Sow();
	});
}

void VolcanicIsland_ViticulturePanel::Sow() {
	Cost seed = Seed();
	// Asked again at the answer, since something may have been sown meanwhile. A seed without a
	// type cannot be paid.
	if (Plot().IsSown() || seed.type <= 0) return;
	// The lesson skips the payment altogether. Otherwise it must succeed before Plant is called,
	// so too few seeds leave the plot empty.
	if (!guide && (seed.count < 1 || !Costs{seed}.Pay())) return Toast(Words::NotEnough);
	Plot().Plant();
	Init(false);
	Toast(Sown);
	if (!guide) Report("播种");
}

void VolcanicIsland_ViticulturePanel::OnClickFertilizerAccelerate() {
	Cost ash = Fertilizer();
	std::string question = Format(Word(AskToFertilize), PropModule::GetPropName(ash.type, ash.id), MinutesEach);
	Ask(question + "\n\n" + InRed("(" + Word(Words::YouHave) + AsText(ash.Owned()) + ")"), [ash] {
		// A plant that ripened during the question needs no fertilizer, so none is taken.
		if (!Plot().IsSown() || Plot().IsRipe()) return;
		if (!Costs{ash}.Pay()) return Toast(Costs::NotEnough);
		Accelerate(1);
		Report("肥料加速");
	});
}

void VolcanicIsland_ViticulturePanel::OnClickDiamondAccelerate() {
	if (!Plot().IsSown()) return;
	if (guide)
		return Ask(Word(HarvestNow) + Free(), [] {
			// The lesson's harvest is forced, since the plant was sown moments ago, and counts as
			// tutorial, so it gives and reports nothing.
			if (!Plot().IsSown()) return;
			Harvest(true, true);
			Toast(Words::SpedUp);
		});
	if (!Purchase::CheckDiamonds(Price)) return;
	// The plant may ripen while he is asked, and while he pays. Who has paid gets a harvest in any case.
	auto paid = [] {
		// Does nothing while the plant still stands. If it was harvested in the meantime, a new
		// one is sown just to be harvested by force in the next line.
		Plot().Plant();
		Harvest(true, false);
		Toast(Words::SpedUp);
		Report("钻石加速");
	};
	Ask(Format(Word(HarvestForDiamonds), Price), [self = Ref(this), paid] {
		// If it is ripe by now, no diamonds are taken and Frame harvests it for nothing.
		if (!Plot().IsSown() || Plot().IsRipe()) return;
		// Set before the payment starts, so that the next Frame already knows of it. Should the
		// screen be gone, the payment still works, because paid holds no reference to it.
		if (self) self->isPaying = true;
		Purchase::PayDiamonds(Price, "火山岛葡萄种植加速", paid);
	});
}

void VolcanicIsland_ViticulturePanel::OnClickADAccelerate() {
	Ask(Format(Word(AdvertRipens), MinutesEach * PerAdvert), [] {
		// No advert is offered for a plant that is gone or ripe by the time of the answer.
		if (Plot().IsSown() && !Plot().IsRipe()) AdvertisementHintPanel::Ask(AdvertisementType::火山岛葡萄种植加速);
	});
}

Vec3 VolcanicIsland_ViticulturePanel::GetGuidePosition(int guideID) const {
	// The steps count on to ConfirmDiamonds at 3205. Those that point into another dialog ask that
	// dialog for the place, and get the empty position while it is not open.
	enum Steps : int { Begin = FirstStep, PressSow = 3202, ConfirmSow, PressDiamonds, ConfirmDiamonds };
	switch (guideID) {
	case Begin: return MapWidgetDescPanel::Me ? MapWidgetDescPanel::Me->GetGuidePosition(guideID) : PositionOf({});
	case PressSow: return PositionOf(At("Content/1/Button"));
	case PressDiamonds: return PositionOf(At("Content/2/Button2"));
	case ConfirmSow:
	case ConfirmDiamonds: return SmallHintPanel::Me ? SmallHintPanel::Me->GetGuidePosition(guideID) : PositionOf({});
	default: return PositionOf({});
	}
}

static Vec3 GetVolcanicIslandGuide(int GuideID) {
	using namespace GuidePositions;
	if (IsTelling(GuideID)) return Nowhere;
	constexpr const char *Vineyard = "VolcanicIsland_ViticulturePanel";
	// Step 3201 is left out of both ranges, so it does not point into this screen.
	return PointInto({{3200, 3200, Vineyard}, {3202, 3205, Vineyard}}, GuideID, OwnPlace(GuideID));
}

static const GuideRange::Of tutorial({
    .first = FirstStep,
    .last = 3205,
    .position = GetVolcanicIslandGuide,
    .finish = VolcanicIsland_ViticulturePanel::FinishGuide,
});

void VolcanicIsland_ViticulturePanel::FinishGuide(bool isPass) {
	Plot().isFinishGuide = true;
	if (!isPass) return;
	LoadPanel::ClosePanel("MapWidgetDescPanel");
	Close();
	// The lesson's free plant must go, or it would ripen into real grapes at a later visit.
	Plot().plantUnitList.clear();
}

} // namespace VolcanicIsland
