/*
 * Keeps one icon for each offered pack that has a row in the table. InitNewRecommend compares the
 * icons with the present packs, drops those that have gone and adds new ones, so icons that remain
 * keep their buttons. UpdateNewRecommendShow writes the remaining times and starts that comparison
 * again when the day has changed.
 */
#include "game/world/mainscreen/offers/NewRecommendIcons.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameInfoData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/offers/NewRecommendModule.h"
#include "game/shop/offers/NewRecommendPanel.h"
#include "game/ui/LoadPanel.h"
#include "tables/sales_package_def.h"

#include <algorithm>

void NewRecommendIcons::InitNewRecommend() {
	// Set first, because the update at the end compares it with today and would otherwise call
	// back here without end.
	previousDays = TimeFormat::GetNowDay();
	Records<NewRecommendPack> packs;
	// Without a store the list stays empty, and all icons are removed below.
	if (ShopModule::HasStore()) {
		GameInfoData::Me->newRecommendModule->InitNewRecommend();
		packs = GameInfoData::Me->newRecommendModule->GetNewRecommendPack();
	}
	std::erase_if(icons, [&](Icon &icon) {
		if (Util::ArrayContain(packs, icon.pack)) return false;
		icon.button->Show(false);
		icon.button->Remove();
		return true;
	});
	for (auto &pack : packs)
		if (std::ranges::find(icons, pack, &Icon::pack) == icons.end()) Add(pack);
	UpdateNewRecommendShow();
}

void NewRecommendIcons::Add(const std::shared_ptr<NewRecommendPack> &pack) {
	auto *row = CSV::sales_package_def::Find(pack->ID);
	// A pack without a row gets no icon, but is tried again at the next comparison.
	if (!row) return;
	const std::string place = "UpLeft/RightArray";
	NodeRef button = At(place + "/NewRecommend")->Clone(At(place));
	// The button is bound by its path, so the clone needs a name of its own before that.
	button->name = "NewRecommend_" + AsText(pack->ID);
	button->Show(true);
	button->Find<Image>("Icon")->sprite = LoadSprite::GetSystemMallPackageDefShopIcon(row->res());
	Bind((place + "/" + button->name).c_str(), Plain, [pack, button] {
		if (auto panel = Open<NewRecommendPanel>()) panel->Init(pack, button);
	});
	icons.push_back({pack, button});
}

void NewRecommendIcons::UpdateNewRecommendShow() {
	for (auto &[pack, button] : icons) button->Find<Text>("Text")->text = pack->GetTimeRemainingString();
	if (previousDays != TimeFormat::GetNowDay()) InitNewRecommend();
}
