#include "game/world/places/resources/ResourcePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/world/places/Places.h"
#include "game/world/worldmap/SystemGrowsModule.h"
#include "tables/system_mall_function_def.h"

#include <algorithm>

namespace {
enum : int { PriceIs = 422, ToTheShop = 464 };
constexpr int UnlocksTab = 2, UnlocksPage = 4; ///< of the shop
} // namespace

void ResourcePanel::Prepare(int building, int help) {
	SetText("Title", Places::NameOf(building));
	ClosesOn({"Ret"});
	OnTap("HelpBtn", [help] {
		if (auto page = Open<SystemHelpHintPanel>()) page->Init(Word(Words::Note), Word(help));
	});
	for (const char *button : {"TraitRaiseUI/True", "TraitRaiseUI/Ret"})
		OnTap(button, [this] { At("TraitRaiseUI")->Show(false); });
	OnTap("TraitRaiseUI/GoShop", [this] {
		At("TraitRaiseUI")->Show(false);
		if (auto shop = Open<ShopPanel>()) shop->Init(UnlocksTab, UnlocksPage, 0);
	});
}

void ResourcePanel::ShowOffer(int title, int offer) {
	auto *row = CSV::system_mall_function_def::Get(offer);
	if (!row) return;
	At("TraitRaiseUI")->Show(true);
	SetWord("TraitRaiseUI/Title", title);
	SetWord("TraitRaiseUI/True/Text", Words::Cancel);
	SetWord("TraitRaiseUI/GoShop/Text", ToTheShop);
	SetDesc("TraitRaiseUI/Name", row->name());
	SetDesc("TraitRaiseUI/Desc", row->desc());
	SetText("TraitRaiseUI/Price", Word(PriceIs) + AsText(row->price()));
}

Records<PropInfo> ResourcePanel::Sample(int drop) { return DropModule::AnalysisDropTimes(drop, 1); }

float ResourcePanel::Growth(int level, bool isRare) {
	return isRare ? SystemGrowsModule::SystemRareDropParaByLv(level)
	              : SystemGrowsModule::SystemNormalDropParaByLv(level);
}

std::string ResourcePanel::TimeLeft(float periodHours, const std::string &since) {
	int64_t left = Truncate(periodHours * 3600) + Places::WorldTime(since) - Places::WorldTime();
	return TimeFormat::GetTimeFormat_2(std::max<int64_t>(left, 0), "时分", "");
}
