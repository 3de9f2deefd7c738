/*
 * Shows the giant boss with its health and starts fights against it, for which the player needs a
 * ticket. Init brings the saved boss up to date and draws it; it runs on creation, after such a
 * fight, on a new date and when the week runs out. Frame refreshes what changes meanwhile: the
 * time left, the tickets and which buttons look ready. The Buy part offers tickets for diamonds or
 * an advert and is hidden again by Init.
 */
#include "game/modes/handymen/trials/HandymanBigBossPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/FightEventPanel.h"
#include "game/items/BackpackModule.h"
#include "game/items/currency/DiamondCount.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/modes/handymen/trials/HandymanBigBossRewardPanel.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/MonsterInfo.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/monster_def.h"
#include "tables/partner_monster_def.h"

COMPONENT_NAME(HandymanBigBossPanel)
SCREEN(HandymanBigBossPanel, .taps = Screen::Guided)

static constexpr int Price = 20; ///< diamonds, for one challenge
static constexpr ItemKind Ticket = HandymanTrials::GiantBossTicket;

static bool HasWatchedToday() {
	// Both must hold: a count left from an earlier day does not block today's advert.
	return Handymen().TodayLookBigBossAdTimes > 0 && !TimeFormat::DaysSince(Handymen().LastLookAdDay);
}

// Gives the number of the text that refuses the fight, or 0 when it may start. Frame and the
// button both ask here, so look and answer agree; the lack of a ticket is named before a beaten
// boss.
static int WhyNotFight() {
	constexpr int IsGone = 1554; // a text
	if (BackpackModule::GetPropNum(Ticket) < 1) return Words::NotEnough;
	return Handymen().BigBoss->Hp < 1 ? IsGone : 0;
}

void HandymanBigBossPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Reward", [] { Open<HandymanBigBossRewardPanel>(); });
	OnClick("Fight", [this] { OnClickFigthBtn(); });
	OnClick("AddProp", [this] { InitBuyPropUI(); });
	OnClick("Shop", [] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::帮工商店);
	});
	OnClick("Buy/Ad", [this] { OnClickAdBtn(); });
	OnClick("Buy/Diamonds", [] { OnClickPropExpBtn(); });
	OnClick("Buy/Ret", [this] { At("Buy")->Show(false); });
	EventFight::ended->Add(*this, [this](FightType type, bool) {
		if (type == FightType::帮工巨型Boss) Init();
	});
	UpdateChains::dateChanged->Add(*this, [this] {
		if (!FightEventPanel::Me) Init(); // else when it ends
	});
	Init();
}

void HandymanBigBossPanel::Init() {
	enum : int { Deals = 1301, WeakTo, Ability, Health = 1324, Level = 1544 };
	At("Buy")->Show(false);
	// Has to come before GetBoss and before the reference to BigBoss is taken, as a new week moves
	// the player to the first row and puts another boss in place of the old one.
	HandyManModule::UpdateBigBoss();
	auto *row = HandyManModule::GetBoss(HandymanTrials::Giant);
	auto *monster = row ? CSV::monster_def::Find(row->monster_id()) : nullptr;
	if (!monster) return LoadPanel::ClosePanel(node);
	// Corrects the health before it is drawn, so bar and numbers fit the present row.
	HandyManModule::CheckBigBoss();
	const MonsterInfo &boss = *Handymen().BigBoss;
	Find<Image>("Hp/Image")->fill.amount = boss.MaxHp > 0 ? float(boss.Hp) / float(boss.MaxHp) : 0;
	SetText("Hp/Text", Word(Health) + Format("{0}/{1}", boss.Hp, boss.MaxHp));
	Find<Image>("Picture")->sprite = LoadSprite::GetUnitPicture(monster->res_id());
	SetText("Name", DescFormat::GetDesc(monster->monster_name()));
	SetText("Level", Word(Level) + AsText(Handymen().BigBossLv));
	SetText("Desc", DescFormat::GetDesc(row->boss_desc()));
	SetText("Damage", Word(Deals) + DescFormat::GetDesc(row->damage_type_desc()));
	SetText("Weakness", Word(WeakTo) + DescFormat::GetDesc(row->weakness_damage_desc()));
	SetText("Ability", Word(Ability) + DescFormat::GetDesc(row->special_ability_desc()));
}

void HandymanBigBossPanel::Frame() {
	enum : int { ReplacedIn = 1545, Challenges };
	// Not during a fight: Init may replace the saved boss, and the outcome would then be booked on
	// the new one.
	if (HandyManModule::GetUpdateBigBossNeedTime() < 0 && !FightEventPanel::Me) Init();
	SetText("Time", Word(ReplacedIn) + TimeFormat::GetTimeFormat_2(int64_t(HandyManModule::GetUpdateBigBossNeedTime()),
	                                                               "日时分秒", ":"));
	std::string challenges = Word(Challenges) + AsText(BackpackModule::GetPropNum(Ticket));
	SetText("Challenges", challenges);
	SetText("Buy/Challenges", challenges);
	SetText("Buy/Price", DiamondCount::OutOf(Price));
	ShowAsReady(At("Buy/Ad"), !HasWatchedToday());
	ShowAsReady(At("Fight"), !WhyNotFight());
}

void HandymanBigBossPanel::OnClickFigthBtn() {
	if (int why = WhyNotFight()) return Toast(why);
	auto boss = std::make_shared<MonsterInfo>(*Handymen().BigBoss); // its wounds last once the fight is decided
	// Only the copy loses its skill state; the saved boss is left as it was.
	boss->skillState = {};
	if (auto fight = Open<FightEventPanel>()) fight->Init(0, boss, false, false, 1, FightType::帮工巨型Boss);
}

// More challenges

void HandymanBigBossPanel::InitBuyPropUI() {
	enum : int { HowToGetOne = 1550, NoneNeededYet = 20702 };
	At("Buy")->Show(true);
	// A beaten boss only turns the hint red; the buttons for buying stay.
	SetText("Buy/Hint", Handymen().BigBoss->Hp > 0 ? Word(HowToGetOne) : InRed(Word(NoneNeededYet)));
}

void HandymanBigBossPanel::OnClickAdBtn() {
	enum : int { Watched = 1549 };
	if (HasWatchedToday()) return Toast(Watched);
	// With the count at 0 and the day set to today, HasWatchedToday stays false until the count is
	// raised.
	Handymen().TodayLookBigBossAdTimes = 0;
	Handymen().LastLookAdDay = TimeFormat::GetNowDay();
	AdvertisementHintPanel::Ask(AdvertisementType::帮工巨型Boss挑战道具);
}

void HandymanBigBossPanel::OnClickPropExpBtn() {
	if (!Purchase::CheckDiamonds(Price)) return;
	Purchase::PayDiamonds(Price, "帮工巨型Boss挑战道具", {}, Ticket.type, Ticket.id);
}
