/*
 * Shows a good from the shop while a bar fills, and runs the callback if the player stays until it
 * is full. Created starts the time, Init fills in the good, and Frame closes the panel when the
 * time is up. The button and the end of the time both go through OnClose, which tells them apart
 * by Progress alone.
 */
#include "game/shop/adverts/playing/ADSuccedaneumPanel.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/shop/ShopModule.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/playing/ADSuccedaneumModule.h"

COMPONENT_NAME(ADSuccedaneumPanel)

void ADSuccedaneumPanel::Created() {
	StartTime = Clock::Real();
	OnClick("Content/Ret", &ADSuccedaneumPanel::OnClose);
}

void ADSuccedaneumPanel::Init(AdvertisementType type, std::function<void()> callback) {
	constexpr int Description = 2;
	FinishCallBack = std::move(callback);
	auto good = ADSuccedaneumModule::GetPushShop(type);
	At("Content/Item")->Show(good.has_value());
	// Without a good the item stays hidden, but the time runs on and the callback is still paid.
	if (!good) return;
	const Sprite *picture = ShopModule::GetShopPic(good->type, good->id);
	Find<Image>("Content/Item")->sprite = picture ? picture : ShopModule::GetShopIcon(good->type, good->id);
	SetText("Content/Name", ShopModule::GetShopName(good->type, good->id));
	SetText("Content/Desc", Replace(ShopModule::GetShopInfo(good->type, good->id, Description), "\n", ""));
}

double ADSuccedaneumPanel::Progress() const { return (Clock::Real() - StartTime) / ADSuccedaneumModule::ShowTime; }

void ADSuccedaneumPanel::Frame() {
	Find<Image>("Content/Slider/Image")->fill.amount = float(Progress());
	if (Progress() >= 1) OnClose();
}

void ADSuccedaneumPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	// The callback leaves the member before it runs, so a second OnClose finds it empty.
	auto finish = std::exchange(FinishCallBack, {});
	// Closing after 6 of the 15 seconds gives 0.4: the callback is dropped and the request panel
	// hears of a closed advert.
	if (Progress() < 1) return AdvertisementHintPanel::AdClose();
	if (finish) finish();
}
