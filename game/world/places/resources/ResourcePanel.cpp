/*
 * Gives the resource screens their common buttons, the offer on the TraitRaiseUI node, the growth
 * factor from SystemGrowsModule and the time until renewal.
 */
#include "game/world/places/resources/ResourcePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/IslandTime.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/world/places/Places.h"
#include "game/world/worldmap/SystemGrowsModule.h"

#include <algorithm>

void ResourcePanel::Prepare(int building, int help) {
	SetText("Title", Places::NameOf(building));
	ClosesOn({"Ret"});
	OnClick("HelpBtn", [help] {
		if (auto page = Open<SystemHelpHintPanel>()) page->Init(Word(Words::Note), Word(help));
	});
}

void ResourcePanel::ShowOffer(int title, int offer) { Find<RightOffer>("TraitRaiseUI")->Offer(title, offer); }

float ResourcePanel::Growth(int level, bool isRare) {
	return isRare ? SystemGrowsModule::SystemRareDropParaByLv(level)
	              : SystemGrowsModule::SystemNormalDropParaByLv(level);
}

std::string ResourcePanel::TimeLeft(float periodHours, const std::string &since) {
	// Counts from `since` to the end of the period: 24 hours are 86400 s, so 3600 s after `since`
	// 82800 s are left. The value falls below 0 once the period is over.
	int64_t left = Truncate(periodHours * 3600) + Places::WorldTime(since) - Places::WorldTime();
	return IslandTime(left);
}
