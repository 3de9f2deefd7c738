/*
 * Asks how many units of a food or a material to pack. Both dialogs look up the item's worth,
 * stock and room and pass them to Ask, which sets the counter and keeps the callback. The True
 * button checks the count, hands it to that callback and closes the dialog. Neither dialog changes
 * the caller's supplies itself.
 */
#include "game/modes/lost_land/run/TransmutesPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>
#include <cmath>

COMPONENT_NAME(FoodTransmutesPanel)
COMPONENT_NAME(MaterialsTransmutesPanel)

static int64_t Room(const Supplies &supplies) {
	// Below 0 when the last unit packed reached beyond the limit.
	return LostLandModule::GetResourceValueLimit() - supplies.GetAllResourceValue();
}

SCREEN(TransmutesPanel, .taps = Screen::Guided)

void TransmutesPanel::Created() {
	count = Find<CountControl>("Count");
	count->changed.Add([this](int) { ShowWorth(); });
	for (const char *button : {"Ret", "False"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] {
		int units = count->Count();
		// Zero units means nothing was chosen if there are some to choose from; otherwise it is
		// reported as a shortage.
		if (units < 1 && available > 0) return Toast(Words::NothingChosen);
		if (units < 1 || units > available || !answer) return Toast(Costs::NotEnough);
		answer(units);
		LoadPanel::ClosePanel(node);
	});
}

// Runs again whenever another food is tapped, so it replaces worth, stock, callback and range
// together; the True button relies on them belonging to the same item.
void TransmutesPanel::Ask(const Cost &item, float unitWorth, int owned, int most, int units,
                          std::function<void(int)> packed) {
	worth = unitWorth;
	available = owned;
	answer = std::move(packed);
	Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(item.type, item.id, -1);
	SetText("Name", PropModule::GetPropName(item.type, item.id));
	SetText("Owned", Word(Words::YouHave) + AsText(owned));
	count->SetRange(std::min(1, owned), std::min(most, owned));
	count->Set(units);
	ShowWorth();
}

void TransmutesPanel::ShowWorth() {
	enum : int { Worth = 1120 };
	SetText("Worth", Word(Worth) + AsText(Truncate(worth * float(count->Count()))));
	ShowAsReady(At("True"), count->Count() > 0);
}

/// So many fill the room; the last one may reach beyond it.
static int UnitsFor(int64_t room, float worth) {
	constexpr int Most = 1000;
	// Room 100 at a worth of 30 gives 4 units, worth 120. A negative room gives 0.
	return worth > 0 ? int(std::clamp(std::ceil(float(room) / worth), 0.0f, float(Most))) : 0;
}

void FoodTransmutesPanel::Init(const Supplies &all, std::function<void(int food, int units)> callback) {
	enum : int { NoFood = 16720 };
	// A copy, because Choose reads it again at later taps, when Init has long returned.
	supplies = all;
	packed = std::move(callback);
	std::vector<Cost> foods = Supplies::Foods();
	for (const Cost &food : foods) {
		NodeRef tile = Util::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
		// Choose finds the tile to mark by this name.
		tile->name = AsText(food.id);
		tile->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(food.type, food.id, -1);
		tile->Find<Text>("Num")->text = AsText(food.count - supplies.FoodDic[food.id]);
		tile->Find<Button>("")->click.Set([this, food] { Choose(food); });
	}
	if (!foods.empty()) {
		// Starts with the first food that has units left; when all are packed, the first one shows
		// with none available.
		auto next =
		    std::ranges::find_if(foods, [this](const Cost &food) { return food.count > supplies.FoodDic[food.id]; });
		return Choose(next == foods.end() ? foods[0] : *next);
	}
	SetText("Null", Word(NoFood));
	for (const char *part : {"Slot", "Icon", "Count", "True"}) At(part)->Show(false);
}

void FoodTransmutesPanel::Choose(const Cost &food) {
	for (const NodeRef &tile : At("Scroll View/Viewport/Content")->Children())
		tile->At("Click")->Show(tile->name == AsText(food.id));
	float worth = Supplies::FoodWorth(food.id);
	// Packed units are taken off the stock and the count starts anew, since the answer is added to
	// them.
	Ask(food, worth, food.count - supplies.FoodDic[food.id], UnitsFor(Room(supplies), worth), 0,
	    [this, id = food.id](int units) { packed(id, units); });
}

void MaterialsTransmutesPanel::Init(const Supplies &supplies, int index, std::function<void(int units)> packed) {
	enum : int { HowMuch = 1119 };
	Cost material = Supplies::Material(index);
	float worth = Supplies::MaterialWorth(index);
	int64_t room = Room(supplies) + supplies.MaterialValue(index); // the answer replaces what is packed of it
	SetText("Title", PropModule::GetPropName(material.type, material.id));
	SetText("Desc", Format(Word(HowMuch), PropModule::GetPropName(material.type, material.id)));
	// Rounded down, unlike food: room 100 at a worth of 30 allows 3 units. The count starts at
	// what is packed, which the answer replaces.
	Ask(material, worth, material.Owned(), Truncate(float(room) / worth), supplies.MaterialNumList[index],
	    std::move(packed));
}
