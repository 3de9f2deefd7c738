/*
 * Lets the player plan the packing: buttons and sliders change the numbers in supplies, and the
 * bag is left alone until SetOut pays. Each change ends in Refresh, which redraws the screen from
 * supplies and Land(). The item dialogs answer through callbacks, while a slider goes straight to
 * SlideMaterial. Once SetOut reports Begun, the exploration panel opens and this one closes; after
 * a refusal it stays open with what was chosen.
 */
#include "game/modes/lost_land/run/ReadjustResourcesPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "game/items/PropModule.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/modes/lost_land/run/TransmutesPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>

COMPONENT_NAME(ReadjustResourcesPanel)
SCREEN(ReadjustResourcesPanel, .taps = Screen::Guided)

static constexpr int Full = 1153; // a text

static int MostSupplies() { return LostLandModule::GetResourceValueLimit(); }

void ReadjustResourcesPanel::Created() {
	// The first exploration is free, so full supplies show from the start; with the limit reached,
	// Automatic and the food and material buttons just answer Full.
	if (Land().IsFirstExplore) Land().ResourceValue = MostSupplies();
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Food", [this] { ChooseFood(); });
	OnClick("Automatic", [this] {
		if (supplies.GetAllResourceValue() >= MostSupplies()) return Toast(Full);
		int64_t before = supplies.GetAllResourceValue();
		supplies.Choose();
		if (supplies.GetAllResourceValue() <= before) Toast(Costs::NotEnough);
		Refresh();
	});
	OnClick("Go", [this] { OnClickGo(); });
	for (int i = 0; i < Supplies::Materials; i++) {
		std::string row = AsText(i);
		Cost material = Supplies::Material(i);
		if (!material.id) continue; // no map was chosen
		SetText(row + "/Button/Text", PropModule::GetPropName(material.type, material.id));
		OnClick(row + "/Button", [this, i] { ChooseMaterial(i); });
		Find<Slider>(row + "/Slider")->changed.Add([this, i](float share) { SlideMaterial(i, share); });
	}
	Refresh();
	Uncovered::screens->Add(*this, [this] { Refresh(); });
}

void ReadjustResourcesPanel::Hidden() {
	Dialog::Hidden();
	packsFor = 0;
}

void ReadjustResourcesPanel::Refresh() {
	auto limit = float(std::max(MostSupplies(), 1));
	auto label = [this](std::string path, int64_t value) { SetText(path, Format("{0}/{1}", value, MostSupplies())); };
	// What is carried may exceed the limit of this map: 1200 where 1000 is the most fills the bar
	// to 1 and reads 1200/1000.
	auto carried = int64_t(Land().ResourceValue),
	     total = std::min<int64_t>(supplies.GetAllResourceValue(), MostSupplies());
	Find<Image>("FoodBar/Image")->fill.amount = float(supplies.FoodResValue()) / limit;
	label("FoodBar/Text", supplies.FoodResValue());
	Find<Image>("Total/Image")->fill.amount = float(total) / limit;
	label("Total/Text", std::max(carried, total));
	ShowAsReady(At("Go"), Land().IsFirstExplore || supplies.GetAllResourceValue() >= Supplies::Least());
	for (int i = 0; i < Supplies::Materials; i++) {
		Find<Slider>(AsText(i) + "/Slider")->SetQuiet(float(supplies.MaterialValue(i)) / limit);
		label(AsText(i) + "/Text", supplies.MaterialValue(i));
	}
}

void ReadjustResourcesPanel::ChooseFood() {
	if (supplies.GetAllResourceValue() >= MostSupplies()) return Toast(Full);
	if (auto dialog = Open<FoodTransmutesPanel>())
		dialog->Init(supplies, [self = Ref(this)](int food, int units) {
			// The panel may be gone when the dialog answers. The dialog offers units that are not
			// packed yet, so its answer is added.
			if (!self) return;
			self->supplies.FoodDic[food] += units;
			self->Refresh();
		});
}

void ReadjustResourcesPanel::ChooseMaterial(int index) {
	int64_t room = MostSupplies() - supplies.GetAllResourceValue();
	// With some units packed the dialog still opens, as its answer replaces them. Room 5 and worth
	// 8 is too much with none packed; with 2 packed there is room for 21, so 2 units again.
	bool isTooMuch = supplies.MaterialNumList[index] < 1 && float(room) < Supplies::MaterialWorth(index);
	if (room < 1 || isTooMuch) return Toast(Full);
	if (auto dialog = Open<MaterialsTransmutesPanel>())
		dialog->Init(supplies, index, [self = Ref(this), index](int units) {
			if (!self) return;
			self->supplies.MaterialNumList[index] = units;
			self->Refresh();
		});
}

/// As far as there is room and there are any.
void ReadjustResourcesPanel::SlideMaterial(int index, float share) {
	float worth = Supplies::MaterialWorth(index);
	int &units = supplies.MaterialNumList[index];
	if (worth <= 0) return;
	// Emptied first, so that the room is counted without this material. With a limit of 1000, 700
	// taken by the rest, worth 8 and share 0.5, the lesser of 500 and 300 gives 37 units, if so
	// many are owned; Refresh then puts the slider at 0.296.
	units = 0;
	auto room = float(std::max<int64_t>(MostSupplies() - supplies.GetAllResourceValue(), 0));
	units =
	    std::min(Truncate(std::min(share * float(MostSupplies()), room) / worth), Supplies::Material(index).Owned());
	Refresh();
}

void ReadjustResourcesPanel::OnClickGo() {
	enum : int { TooLittle = 1201 };
	switch (supplies.SetOut()) {
	case Supplies::Start::TooLittle: return Toast(Format(Word(TooLittle), Supplies::Least()));
	case Supplies::Start::ItemsAreGone: return Toast(Costs::NotEnough);
	case Supplies::Start::Begun: break;
	}
	Open<LostLandExplorePanel>();
	LoadPanel::ClosePanel(node);
}
