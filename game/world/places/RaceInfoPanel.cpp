/*
 * Shows a herd's figures and lets the player bring back one that has died out. Init sets species,
 * ThisRace and shownNum together, and Frame compares them with the save to redraw after a change.
 * OnClickReLiveBtn opens the question and OnClickTrueBtn hands the payment to Purchase, with
 * callbacks that know the herd by its id.
 */
#include "game/world/places/RaceInfoPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/currency/DiamondCount.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/GoToShopPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/places/Places.h"
#include "tables/monster_def.h"
#include "tables/monster_grow.h"

COMPONENT_NAME(RaceInfoPanel)

namespace {

enum : int { HerdSize = 168, BirthsADay = 169, AskBringBack = 632, TheyAreBack = 633, SomeAreLeft = 17840 };

// An entry of "0" stands for no text and is left out. With "0" in both, the result is the word for
// none instead of an empty line.
std::string FoodChain(const CSV::monster_grow &species) {
	std::string lines;
	for (std::string_view line : {species.kill_target(), species.be_kill_target()})
		if (line != "0") lines += DescFormat::GetDesc(line) + "\n";
	return lines.empty() ? Word(Words::None) : lines;
}

} // namespace

void RaceInfoPanel::Created() {
	ClosesOn({"Button", "Ret"});
	OnClick("ReLive", [this] { OnClickReLiveBtn(); });
	OnClick("ReLiveUI/True", [this] { OnClickTrueBtn(); });
	OnClick("ReLiveUI/False", [this] { At("ReLiveUI")->Show(false); });
}

void RaceInfoPanel::Init(const std::shared_ptr<RaceInfo> &race) {
	auto *monster = race ? CSV::monster_def::Get(race->ID) : nullptr;
	species = monster ? CSV::monster_grow::Get(race->ID) : nullptr;
	// A null species marks a panel without a herd, which is why Frame and the other methods test
	// it before they touch ThisRace.
	if (!species) return Close();
	ThisRace = race;
	shownNum = race->Num;
	SetDesc("Title", species->monster_name());
	SetPicture("Icon", LoadSprite::GetUnitPicture(monster->res_id()));
	SetDesc("Desc", monster->monster_explain());
	SetText("Num", Word(HerdSize) + Format("{0}/{1}", race->Num, Monster::MonsterMaxNum(race->ID)));
	SetText("Growth", Word(BirthsADay) + Fixed(Monster::ExpectedGrowth(race->ID, race->Num), 2));
	SetText("Drop", Word(Words::MayYield) + DescFormat::GetDesc(species->drop_desc()));
	SetText("FoodChain", FoodChain(*species));
	At("Hint")->Show(species->renew() > 0); // others do not come back by themselves
	// Bringing back is offered as ready only for a herd of none; a click on a living one still
	// arrives and gets a toast.
	ShowAsReady(At("ReLive"), race->Num < 1);
}

/// The herd grows meanwhile. One that has come back, which it also does by itself, has another record.
void RaceInfoPanel::Frame() {
	if (!species) return;
	// Num is compared with the copy in shownNum, because ThisRace points to the same record and
	// would change along with it. The pointers are compared first, so Num is read only from the
	// record already shown.
	const auto &race = PlayerData::Me->RaceDic[AsText(species->id())];
	if (race != ThisRace || race->Num != shownNum) UpdateState();
}

void RaceInfoPanel::OnClickReLiveBtn() {
	if (!species) return;
	// The herd may have returned by itself, so the number is tested at the click and not taken
	// from the button's look.
	if (ThisRace->Num > 0) return Toast(SomeAreLeft);
	At("ReLiveUI")->Show(true);
	SetText("ReLiveUI/Desc", Format(Word(AskBringBack), species->reborn_cost_diamond()));
}

void RaceInfoPanel::OnClickTrueBtn() {
	// Time passes while the question is open. This brings ThisRace up to date first, so that a
	// herd which has returned meanwhile is not paid for.
	Frame();
	if (ThisRace->Num > 0) return UpdateState();
	int price = species->reborn_cost_diamond();
	// Having exactly the price is enough: at a price of 50, 49 diamonds are refused and 50 go on
	// to the purchase.
	if (BackpackModule::GetPropNum(Items::Diamond) < price) {
		if (DiamondCount::Refuse()) Open<GoToShopPanel>();
		return;
	}
	// Copies the id instead of holding the panel, which may be closed by the time this runs; Me is
	// therefore looked up only then.
	auto bringBack = [id = species->id()] {
		Monster::AddRace(id);
		Toast(TheyAreBack);
		if (Me) Me->UpdateState();
	};
	// Looks the herd up by id, since ThisRace would still point to the old record after a return.
	auto haveComeBack = [id = species->id()] { return Monster::GetRaceNum(id) > 0; };
	Purchase::PayDiamonds(price, "种族刷新", bringBack, haveComeBack);
}

void RaceInfoPanel::UpdateState() {
	if (!species) return;
	// Going through Init renews ThisRace and shownNum as well; otherwise Frame would find a
	// difference again in the next frame. The question is then hidden, as it was asked about the
	// former state.
	Init(PlayerData::Me->RaceDic[AsText(species->id())]);
	At("ReLiveUI")->Show(false);
}
