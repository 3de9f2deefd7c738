/*
 * Lists the resource monsters as cards with their level, rewards and remaining fights, and starts
 * the fights. AllCards pairs each saved record with its table row, and Created clones and binds a
 * node for each pair. Frame then keeps them current: Show redraws a whole card when its level has
 * changed, ShowState only the parts that change with time. FightLv remembers the level last drawn,
 * and the cards' paths rely on nodes named by number.
 */
#include "game/world/places/resources/ResourceMonsterPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "game/app/GameCDManager.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropInfo.h"
#include "game/items/PropType.h"
#include "game/items/rewards/DropPreview.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/world/places/Places.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "game/world/worldmap/ResourceMapMoudle.h"
#include "game/world/worldmap/SystemGrowsModule.h"
#include "tables/instance_variation_def.h"
#include "tables/monster_def.h"

COMPONENT_NAME(ResourceMonsterPanel)

namespace {
constexpr int Amber = 10152;
enum : int { OfferTitle = 742, FirstWin = 854, BackIn = 1006, HasFled = 1053, IfYouWin = 2761, Help = 2765 };
} // namespace

// Joins a table row with the shared saved record, so a copy held by a button still sees the
// current number of fights. Level and lock are looked up on each call.
struct ResourceMonsterPanel::Card {
	const CSV::instance_variation_def *row;
	std::shared_ptr<ResourceMonsterInfo> record;

	int Number() const { return row->id(); }
	// The Fight button of card 3 is at Monsters/3/Fight.
	std::string At(std::string_view part) const { return Format("Monsters/{0}/{1}", Number(), part); }
	int Level() const { return SystemGrowsModule::GetSystemGrowsData(SystemEnum::变异笔记, Number())->Lv; }
	bool IsLocked() const {
		// A monster that is not for sale is never locked; one that is stays locked until its
		// number is in the saved list.
		return row->is_buy() &&
		       !Util::ArrayContain(FileSaveData::Me->GProperty.functionAccess.UnLockResourceMonsterList, Number());
	}
	std::shared_ptr<MonsterInfo> Create() const {
		return Monster::CreateMonster(row->monster_id(), 0, Level(), false, false);
	}
};

std::vector<ResourceMonsterPanel::Card> ResourceMonsterPanel::AllCards() {
	std::vector<Card> cards;
	// The number goes up for every record, even one that gets no card, so a skipped record does
	// not shift the others to a wrong row.
	for (int number = 1; const auto &record : PlayerData::Me->ResourceMonsterInfoList)
		if (auto *row = CSV::instance_variation_def::Find(number++); row && row->id() <= Cards)
			cards.push_back({row, record});
	return cards;
}

void ResourceMonsterPanel::Created() {
	Prepare(Places::ResourceMonsterBuilding, Help);
	OnClick("DropInfoUI/True", [this] { At("DropInfoUI")->Show(false); });
	// AllCards goes through the records, so without them there would be no cards.
	if (PlayerData::Me->ResourceMonsterInfoList.empty()) ResourceMapMoudle::InitResourceMonster();
	for (const Card &card : AllCards()) {
		// The clone needs its name before Bind and Show, which find its parts by that number.
		PanelUtil::CloneObj(At("Card"), At("Monsters"))->name = AsText(card.Number());
		Bind(card);
		Show(card);
	}
}

void ResourceMonsterPanel::Frame() {
	// While the fight panel is open the cards stay as they are.
	if (LoadPanel::PanelIsActive("FightEventPanel")) return;
	for (const Card &card : AllCards()) card.Level() != FightLv[card.Number() - 1] ? Show(card) : ShowState(card);
}

void ResourceMonsterPanel::Bind(const Card &card) {
	OnClick(card.At("Info"), [card] { Bosses::ShowAttributes(card.Create()); });
	OnClick(card.At("Fight"), [this, card] { OnClickFightBtn(card); });
	// The lock lies over the card and leads to the same method, which makes the offer while the
	// monster is locked.
	OnClick(card.At("Lock"), [this, card] { OnClickFightBtn(card); });
	OnClick(card.At("Icon"), [this, card] { OnClickDrop(card); });
}

void ResourceMonsterPanel::Show(const Card &card) {
	// The growth comes before everything else, so that the remembered level, the name and the
	// rewards all use the new one.
	if (card.record->IsPass && card.Level() == 1)
		SystemGrowsModule::SystemGrows(SystemEnum::变异笔记, card.Number(), 1);
	FightLv[card.Number() - 1] = card.Level();
	if (auto *monster = CSV::monster_def::Get(card.row->monster_id()))
		SetPicture(card.At("Icon"), LoadSprite::GetUnitPicture(monster->res_id()));
	SetDesc(card.At("Produce"), card.row->produce_desc());
	LabelButton(card.At("Fight"), Places::ResourceMonsters, Bosses::FightWord);
	ShowRewards(card);
	ShowState(card);
}

void ResourceMonsterPanel::ShowState(const Card &card) {
	SetText(card.At("Name"),
	        DescFormat::GetDesc(card.row->name()) + Format(" Lv:{0} [{1}/1]", card.Level(), card.record->FightNum));
	SetText(card.At("Time"),
	        Word(BackIn) + TimeLeft(GameCDManager::GetResourceMonsterCD(card.Number()), card.record->UpdateTime));
	At(card.At("Lock"))->Show(card.IsLocked());
	bool canBeMet = card.record->FightNum > 0 || !Places::HeroIsAt(Places::ResourceMonsters);
	ShowAsReady(At(card.At("Fight")), card.IsLocked() || canBeMet); // a locked one is offered then
	Find<Button>(card.At("Icon"))->Enable(!card.IsLocked()); // it lies below the lock
}

void ResourceMonsterPanel::ShowRewards(const Card &card) {
	bool wasBeaten = card.record->IsPass;
	Records<PropInfo> won = DropPreview(wasBeaten ? card.row->normal_drop() : card.row->first_drop()), lost;
	for (auto &item : won) {
		// The id alone does not make an item amber; it has to be a material as well.
		bool isRare = ResourceMapMoudle::IsRare(*item) || (item->Type == PropType::Material && item->ID == Amber);
		float growth = Growth(wasBeaten ? card.Level() : 1, isRare);
		// The loser's share has to be taken before item->Num is overwritten below. With a share of
		// 0.5, a growth of 1.5 and 5 items it is 3.75, cut to 3, while the winner gets 7.
		int share = Truncate(ResourceMapMoudle::ShareOfLoser(card.Number()) * growth * float(item->Num));
		// A share cut down to 0 is left out of the list.
		if (share > 0) DropModule::Merge(lost, {.ID = item->ID, .Type = item->Type, .Num = share});
		item->Num = Truncate(growth * float(item->Num));
	}
	SetWord(card.At("Win/Title"), wasBeaten ? IfYouWin : FirstWin);
	Find<RewardList>(card.At("Win/List"))->Show(won);
	At(card.At("Lose"))->Show(wasBeaten);
	if (wasBeaten) Find<RewardList>(card.At("Lose/List"))->Show(lost);
}

void ResourceMonsterPanel::OnClickFightBtn(const Card &card) {
	ClickIndex = card.Number();
	// A locked monster is offered from anywhere, so this comes before the journey. Only then does
	// it matter whether a fight is left.
	if (card.IsLocked()) return ShowOffer(OfferTitle, card.row->mall_function_id());
	if (SetsOutFor(Places::ResourceMonsters)) return;
	if (card.record->FightNum < 1) return Toast(HasFled);
	Bosses::Fight(card.Create(), Bosses::OfResources);
}

void ResourceMonsterPanel::OnClickDrop(const Card &card) {
	ClickIndex = card.Number();
	At("DropInfoUI")->Show(true);
	SetDesc("DropInfoUI/Produce", card.row->produce_desc());
	// Shows the first reward as the table has it, without growth, even after the monster was
	// beaten.
	Find<RewardList>("DropInfoUI/List")->Show(DropPreview(card.row->first_drop()));
}
