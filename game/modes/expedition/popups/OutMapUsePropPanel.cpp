/*
 * Shows one item and lets the player use a single piece or throw away a chosen number. Init stores
 * the item and both callbacks, the inner dialog picks the number, and either way ends in Finish,
 * which hands the count to the caller. The stock is not changed here.
 */
#include "game/modes/expedition/OutMapUsePropPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/ui/widgets/CountControl.h"
#include "tables/item_type_def.h"

#include <cmath>

COMPONENT_NAME(OutMapUsePropPanel)

static constexpr int Use = 105, Count = 110, ThrowAway = 2541;

void OutMapUsePropPanel::Created() {
	At("SellUI")->Show(false);
	SetText("Sell/Text", Word(ThrowAway));
	SetText("Use/Text", Word(Use));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Use", [this] { Finish(useCallback, 1); });
	OnClick("Sell", &OutMapUsePropPanel::OpenSell);
	for (const char *way : {"SellUI/Ret", "SellUI/False"}) OnClick(way, [this] { At("SellUI")->Show(false); });
	OnClick("SellUI/True", [this] { Finish(sellCallback, Find<CountControl>("SellUI/Num")->Count()); });
	Find<CountControl>("SellUI/Num")->changed.Add([this](int count) { ShowWeight(count); });
}

void OutMapUsePropPanel::Init(const PropInfo &prop, Callback sell, Callback use) {
	_propData = prop;
	sellCallback = std::move(sell);
	useCallback = std::move(use);
	SetText("Title", PropModule::GetPropName(prop.Type, prop.ID));
	Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(prop.Type, prop.ID);
	SetText("Type", Word(Words::Type) + Word(Words::Colon) + PropModule::GetPropTypeDesc(prop.Type));
	SetText("Weight", Word(Words::Weight) + Word(Words::Colon) + AsText(PropModule::GetPropWeight(prop.Type, prop.ID)));
	SetText("Desc", PropModule::GetPropDesc(prop.Type, prop.ID));

	auto *type = CSV::item_type_def::Find(prop.Type);
	bool isUsable = type && type->is_use() == 1;
	At("Use")->Show(isUsable);
	// Beside a visible Use button, Sell takes the mirrored place on the left: Use at 120 puts it
	// at -120. Alone it moves to 0.
	At("Sell")->offset.x = isUsable ? -std::abs(At("Use")->offset.x) : 0;
}

void OutMapUsePropPanel::OpenSell() {
	At("SellUI")->Show(true);
	auto count = Find<CountControl>("SellUI/Num");
	// A stock of 5 gives a range of 1 to 5, beginning at 1. A stock of 0 or less gives 0 to 0, so
	// that the range stays valid and Finish has nothing to do.
	int most = std::max(_propData.Num, 0);
	count->SetRange(std::min(1, most), most);
	count->Set(std::min(1, most));
	SetText("SellUI/Title", Word(ThrowAway));
	SetText("SellUI/PropNum", Word(Count) + Word(Words::Colon) + AsText(_propData.Num));
	SetText("SellUI/True/Text", Word(Words::Confirm));
	SetText("SellUI/False/Text", Word(Words::Cancel));
	ShowWeight(count->Count());
}

void OutMapUsePropPanel::ShowWeight(int count) {
	SetText("SellUI/GoldNum", Word(Words::Weight) + Word(Words::Colon) +
	                              AsText(PropModule::GetPropWeight(_propData.Type, _propData.ID) * float(count)));
}

void OutMapUsePropPanel::Finish(Callback &callback, int count) {
	// Moved into a local first, the callback outlives the closing of the panel and can run just
	// once. A count of 0 closes the panel without calling it.
	auto act = std::exchange(callback, {});
	LoadPanel::ClosePanel(node);
	if (act && count > 0) act(count);
}
