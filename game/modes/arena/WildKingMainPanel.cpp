/*
 * Runs the arena's main screen, from the player's line-up and standing to the next fight.
 * AskForState fetches the standing, TakeState stores it in PVPModule::Arena() and redraws, and
 * dashes stand for figures that were not told today. A fight goes from OnClickFightBtn through
 * Meet, which keeps the answer in `opponent`, to IntoFight, which Frame calls once the animation
 * panel is gone. These steps share newFightData, so ShowLineUp must have run before them. Answers
 * may come after the panel has closed, so their callbacks hold a Ref and check it.
 */
#include "game/modes/arena/WildKingMainPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/FightAnimationPanel.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/lineups/LineUp.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/fight/snapshots/PlayerCard.h"
#include "game/fight/snapshots/SideBoard.h"
#include "game/home/yard/Homecoming.h"
#include "game/home/yard/YardDoors.h"
#include "game/login/accounts/ResetNamePanel.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/arena/PVPRankListPanel.h"
#include "game/modes/arena/PVPRecoveryTimesPanel.h"
#include "game/modes/arena/PVPSquarePanel.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRewards.h"
#include "game/modes/ranks/Ranking.h"
#include "game/modes/worldboss/BossOfWorldExchangePanel.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "game/units/hero/HeroName.h"
#include "game/world/clock/UpdateChains.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"
#include "game/world/mainscreen/buttons/CornerButtons.h"
#include "tables/pvp_arena_def.h"

COMPONENT_NAME(WildKingMainPanel)
SCREEN(WildKingMainPanel, .taps = Screen::Pausing, .hidesHealth = true)

namespace {

enum : int {
	Ranks = 1298,
	MyRecord = 1304,
	Store = 1309,
	Rename = 1330,
	MyLineUp = 2594,
	Fight = 2595,
	WorldBoss = 2599,
	OpenAt = 2600,
	Privileges = 2605,
	Mall = 2611,
	ArenaIsShut = 2612,
	NoTriesLeft = 2615,
	Summit = 3269,
	YouAreHurt = 15522
};

constexpr auto ArenaFight = NewFightType::野王争霸赛_PVP挑战;
constexpr int VipGoods = 1300, ShopOfRights = 3;

bool IsOpen() { return HomeFunction::IsUnlocked(HomeFunction::Arena); }
void Note(std::string_view what) { TalkingDataMoudle::GameMonitorByKeyValuePair("离线PVP", what, "*"); }

void OpenMall(int page) {
	if (auto mall = Open<ShopPanel>()) mall->Init(1, page, 0);
}

/// Unlike in other contests, wounds count here.
std::string WoundsText() {
	constexpr float Scratches = 0.1f;
	// Small wounds are passed over: of 1000 hit points, 850 left brings the text, 950 does not.
	bool isHurt = PlayerData::GetHero()->Hp < (1 - Scratches) * Hero::GetHeroAttrib(Attributes::Hp);
	return isHurt ? Word(YouAreHurt) : "";
}

/// What it told on another day may be of another week.
bool IsTold() { return PVPModule::Arena().toldOn == TimeFormat::GetNowDay(); }

/// In the service's words, if these tell of the same place.
std::string RankText() {
	if (!IsTold()) return Word(Words::Rank) + "–";
	// This is a copy, so putting the arena's rank into it leaves the shared list as it is.
	LoadRankInfo list = Ranking::Of(RankLists::Arena);
	list.MyRank = PVPModule::Arena().rank;
	return Word(Words::Rank) + Ranking::MyPlace(list);
}

std::string ScoreText() {
	if (!IsTold()) return Word(Words::ScoreIs) + "–";
	int score = PVPModule::Arena().score;
	// A negative score gives no text at all, while 0 is still shown.
	return score < 0 ? "" : PlayerCard::ScoreText(score);
}

} // namespace

void WildKingMainPanel::Created() {
	BindButtons();
	const std::pair<const char *, int> Captions[] = {
	    {"Tag/Shop/Text", Mall},
	    {"Tag/Boss/Text", WorldBoss},
	    {"Tag/PeakPVP/Text", Summit},
	    {"WildKing/Left/Rank/Text", Ranks},
	    {"WildKing/Left/RewardExplain/Text", MyLineUp},
	    {"WildKing/Right/Title", MyRecord},
	    {"WildKing/Right/Hint2", OpenAt},
	    {"WildKing/Right/BuyTimes/Text", Words::MoreTries},
	    {"WildKing/Right/Exchange/Text", Store},
	    {"WildKing/Right/Fight/Text", Fight},
	    {"WildKing/Right/ChangeName/Text", Rename},
	    {"WildKing/Right/BuyVip/Text", Privileges},
	};
	for (auto [path, word] : Captions) SetText(path, Word(word));
	// Without row 1 the hint keeps the text that it has.
	if (auto *row = CSV::pvp_arena_def::Get(1))
		SetText("WildKing/Right/Hint", DescFormat::GetDesc(row->battle_time_desc()));
	Uncovered::Keep(Find<Text>("WildKing/Right/Wounds"), WoundsText);
	At("WildKing/Left/RewardExplain")->Show(IsOpen());
	// The event carries the number of the list that was loaded, and lists of other contests are
	// passed over.
	RankLists::loaded->Add(*this, [this](int list) {
		if (list != RankLists::Arena) return;
		ShowStanding();
		RankRewards::Claim(list);
	});
	UpdateChains::dateChanged->Add(*this, [this] {
		// Once an opponent is met, ShowLineUp must not run, since it would replace the
		// newFightData with which the coming fight is fought.
		if (opponent.IsNull()) ShowLineUp(), ShowStanding(); // without yesterday's luck
		AskForState();
	});
}

void WildKingMainPanel::BindButtons() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Tag/Shop", [] { OpenMall(1), Note("助力礼包跳转到商店"); });
	OnClick("Tag/Boss", CornerButtons::OnClickBossOfWorld);
	OnClick("Tag/PeakPVP", [] { YardDoors::Enter("PeakPVP"); });
	OnClick("WildKing/Left/Rank", [] { Open<PVPRankListPanel>(); });
	OnClick("WildKing/Left/RewardExplain", [this] {
		// Ends CountCombat at its next check. The flag stays set for as long as this panel lives.
		isArranging = true;
		if (auto lineUp = Open<PVPSquarePanel>())
			lineUp->Init([self = Ref(this)] {
				// Another line-up changes both newFightData and the power on the card, so both are
				// shown anew.
				if (self) self->ShowLineUp(), self->ShowStanding();
			});
	});
	OnClick("WildKing/Right/BuyTimes", [this] {
		if (!IsOpen()) return Toast(ArenaIsShut);
		// When this is false, KnowsTries() has already asked the service again, so the click
		// simply ends here.
		if (!KnowsTries()) return;
		if (auto purchase = Open<PVPRecoveryTimesPanel>()) purchase->Init({});
	});
	OnClick("WildKing/Right/Exchange", [] {
		if (auto store = Open<BossOfWorldExchangePanel>()) store->Init(ThePointsStoreType::PVP挑战, !GuidePanel::Me);
	});
	OnClick("WildKing/Right/ChangeName", [] { Open<ResetNamePanel>(); });
	OnClick("WildKing/Right/BuyVip", [] { OpenMall(2), Note("跳转到VIP页面"); });
	OnClick("WildKing/Right/Fight", &WildKingMainPanel::OnClickFightBtn);
}

// ShowLineUp has to come before AskForState, because the answer ends in TakeState, which may
// upload *newFightData. ShowStanding sets `power`, with which NoteGrowth later compares. The two
// tasks at the end go on over later frames.
void WildKingMainPanel::FirstFrame() {
	ShowLineUp();
	ShowStanding();
	AskForState();
	Uncovered::screens->Add(*this, [this] { OfferPrivileges(), NoteGrowth(); });
	Note("进入PVP界面");
	Run(CountCombat());
	Run(OfferLuck());
}

// The answer goes to TakeState. Besides the first frame, a change of date leads here, and so does
// a click that needs tries which are not known for today.
void WildKingMainPanel::AskForState() {
	Open<LoadingPanel>();
	ServicesDataMethod::GetChallengeMatch([self = Ref(this)](const Json &answer) {
		if (self) self->TakeState(answer);
	});
}

/// Not during the tutorial, which would point at what lies below, nor over a fight or a list that he has just opened.
/// Luck that a fight's end has brought is enough.
Task WildKingMainPanel::OfferLuck() {
	co_await Seconds(0.5f);
	// The tutorial and the open selection are looked at just once, after the half second. A screen
	// that is not free is waited for instead.
	if (GuidePanel::Me || LoadPanel::PanelIsActive("DailyBuffSelectPanel")) co_return;
	co_await Until([this] { return PopupWindowManager::ScreenIsFree(node->name); });
	DailyBuff::DailyBuffModule::PushDailyBuff(DailyBuff::PushUIEnum::争霸赛);
}

/// The luck that he chooses over this screen makes him stronger at once, also for whoever looks him up. Whoever has met
/// his opponent fights as he was then.
void WildKingMainPanel::NoteGrowth() {
	// With 5200 shown and 5200 now, nothing is drawn or sent. At 5400 ShowStanding stores the new
	// power, so the same growth is not sent again the next time.
	if (!opponent.IsNull() || PlayerCard::Own().power == power) return;
	ShowLineUp();
	ShowStanding();
	// ShowLineUp has just rebuilt newFightData, so the stronger line-up is what goes out.
	if (PVPModule::Arena().score > 0) PVPModule::Upload(*newFightData);
}

// Makes a new newFightData instead of changing the old one, so whoever still holds the earlier
// pointer keeps the earlier state. The hero's start is stored under the line-up's key before the
// fight data is fetched for the same Kind, and the matrices are worked out last, once the hero's
// unit is in.
void WildKingMainPanel::ShowLineUp() {
	constexpr auto Kind = PetProjectionType::PVP挑战;
	PlayerData::GetHero()->ProjectionDataDic.Add(KeyOf(Kind), LineUp::HeroStart().Text());
	newFightData = std::make_shared<NewFightData>(PVPModule::GetFightData(Kind));
	NewFightTypeModule::InitHeroUnit_2(*newFightData, false, ArenaFight);
	NewFightUnitCode::InitMatrices(*newFightData);
	Find<SideBoard>("WildKing/Left/Square")->Show(newFightData, true);
}

void WildKingMainPanel::ShowStanding() {
	// The service's name for him counts, once it has told one.
	if (std::string name = Ranking::Of(RankLists::Arena).MyName; !name.empty()) PlayerData::GetHero()->nickName = name;
	auto card = Find<PlayerCard>("WildKing/Right/Card");
	PlayerCard::Player own = PlayerCard::Own();
	// Kept so that NoteGrowth can tell whether the power has changed since it was drawn.
	power = own.power;
	card->Show(own);
	card->ShowStanding(RankText(), ScoreText());
	OfferPrivileges();
	ShowTries();
}

/// Until he has bought them, perhaps over this screen.
void WildKingMainPanel::OfferPrivileges() {
	At("WildKing/Right/BuyVip")->Show(PurchaseDropModule::GetBuyNum(ShopOfRights, VipGoods) < 1);
}

// Frame calls this too, so a changed count or a new day shows without any event. With 3 of 5 tries
// it reads "3/5", and after midnight a dash until the service has answered again.
void WildKingMainPanel::ShowTries() {
	const ChallengesSystemData &arena = PVPModule::Arena();
	SetText("WildKing/Right/ResidualsTimes",
	        Word(Words::TriesLeft) + (IsTold() ? Format("{0}/{1}", arena.ChallengesTimes, arena.maxTimes) : "–"));
}

/// If not, the service is asked once more, which tells the player what is wrong.
bool WildKingMainPanel::KnowsTries() {
	// Read before the request goes out: the caller gets false even if an answer follows at once,
	// and the player has to click again.
	bool isKnown = IsTold();
	if (!isKnown) AskForState();
	return isKnown;
}

/// What an answer lacks stays as it was.
void WildKingMainPanel::TakeState(const Json &answer) {
	ChallengesSystemData &arena = PVPModule::Arena();
	arena.maxTimes = answer["maxTimes"].Int(arena.maxTimes);
	// The service counts ranks from 0 and the screen from 1, so 0 is kept as 1 and 41 as 42.
	if (answer.Has("rank")) arena.rank = answer["rank"].Int() + 1;
	arena.score = answer["score"].Int(arena.score);
	// A fight whose answer was lost, or one on another device
	LoadRankInfo &list = Ranking::Of(RankLists::Arena);
	// A negative score counts as 0 here: -1 against grades of 0 is no change, while 120 against
	// 100 marks the list. The |= keeps a mark that was set earlier.
	list.hasGrown |= list.FightGrades != std::max(arena.score, 0);
	if (answer.Has("integral")) RankLists::TakeCoins(RankLists::Arena, answer["integral"].Int());
	// maxTimes has been taken over above, so the new limit applies: 7 tries where 5 are the most
	// are kept as 5.
	arena.ChallengesTimes = std::min(answer["times"].Int(), arena.maxTimes);
	arena.mBoughtTimes = answer["mBoughtTimes"].Int();
	// Has to be set before ShowStanding, which would otherwise still draw dashes, as IsTold()
	// compares this day with today.
	arena.toldOn = TimeFormat::GetNowDay();
	ShowStanding();
	// Whoever stands in the list is looked up there, and his companions may have grown since, or have left him.
	if (arena.IsLineUpUnsent || arena.score > 0) PVPModule::Upload(*newFightData);

	// A fresh list lets the rewards be claimed at once. Otherwise it is fetched, and the handler
	// that Created() added to RankLists::loaded claims them when it has come.
	if (Ranking::IsFresh(list, 300)) return RankRewards::Claim(RankLists::Arena);
	Open<LoadingPanel>();
	ServicesDataMethod::GetRankList(RankLists::Arena);
}

/// Lists that are sorted by it find the combat power of all pets worked out, a few in each frame.
Task WildKingMainPanel::CountCombat() {
	constexpr size_t PerFrame = 5;
	// This loop has no wait in it, so no pet keeps an earlier number while the slow loop below is
	// still on its way.
	for (const auto &pet : PlayerData::GetPetHouse()) pet->tmp_Combat = -1;
	for (size_t i = 0; i < PlayerData::GetPetHouse().size() && !isArranging; i++) {
		// Waits before pets 0, 5, 10 and so on, so twelve pets are spread over three frames.
		if (i % PerFrame == 0) co_await NextFrame();
		// Pets may have left the house during the wait, so the place is checked again, and no
		// reference to a pet is held across it.
		if (i < PlayerData::GetPetHouse().size()) PVPModule::GetCombat(*PlayerData::GetPetHouse()[i], true);
	}
}

void WildKingMainPanel::OnClickFightBtn() {
	if (!IsOpen()) return Toast(ArenaIsShut);
	// During the tutorial the click does nothing, not even ask the service, since the guide is
	// checked first.
	if (GuidePanel::Me || !KnowsTries()) return;
	if (PVPModule::Arena().ChallengesTimes < 1) {
		Toast(NoTriesLeft);
		if (auto purchase = Open<PVPRecoveryTimesPanel>())
			purchase->Init([self = Ref(this)] {
				// Starts again from the top, so every check is repeated. If there is still no try,
				// the purchase is offered once more.
				if (self) self->OnClickFightBtn();
			});
		return;
	}
	ShowLineUp(); // with the health that he has by now
	Open<LoadingPanel>();
	// Must come after ShowLineUp, which would throw the luck away with the old data, and before
	// GetOpponentList, which is given this data. As each click builds new data, the luck is not
	// added twice to the same object.
	DailyBuff::DailyBuffModule::InitUnitDailyBuff(*newFightData);
	ServicesDataMethod::GetOpponent(PVPModule::GetOpponentList(*newFightData), [self = Ref(this)](const Json &answer) {
		if (self) self->Meet(answer);
	});
}

/// Shows both before the fight.
void WildKingMainPanel::Meet(const Json &answer) {
	Note("匹配对手");
	Open<FightAnimationPanel>();
	// From now on Frame goes into the fight as soon as there is no FightAnimationPanel, which is
	// why that one is opened in the same call. NoteGrowth also leaves the line-up alone while this
	// is set.
	opponent = answer;
	PVPModule::Arena().AllHadFightTimes++;

	At("Preheat")->Show(true);
	auto self = Find<PlayerCard>("Preheat/Self"), other = Find<PlayerCard>("Preheat/Opponent");
	self->Show(PlayerCard::Own());
	self->ShowStanding(RankText(), ScoreText());
	const Json &user = answer["data"]["userInfo"], &hero = answer["data"]["data"]["hero"];
	// Looks come from the hero's part of the answer, name and combat from the user's. Without a
	// heroID the card takes 10, and the name passes the word filter before it is shown.
	other->Show({hero["heroID"].Int(10), hero["headRing"].Int(),
	             SensitiveWords::BlockSensitiveWords(user["nickName"].AsText()), user["combat"].Int()});
	// A missing rank gives -1 + 1 = 0, for which no text is shown, while a rank of 0 from the
	// service shows as 1.
	int rank = user["rank"].Int(-1) + 1, score = user["score"].Int();
	other->ShowStanding(rank >= 1 ? PlayerCard::RankText(rank) : "", score >= 1 ? PlayerCard::ScoreText(score) : "");
}

void WildKingMainPanel::Frame() {
	SetText("WildKing/Right/Card/PlayerInfo/Name", NameInLanguage(PlayerData::GetHero()->nickName));
	ShowTries();
	if (!opponent.IsNull() && !FightAnimationPanel::Me) IntoFight();
}

void WildKingMainPanel::IntoFight() {
	// Empties the field in the same step, so that a further Frame before the panel is gone does
	// not start the fight twice.
	Json answer = std::exchange(opponent, {});
	At("Preheat")->Show(false);
	// Just the opponent's side is emptied. The player's own stays as ShowLineUp and the daily luck
	// have left it.
	newFightData->MonsterSquareDic.Clear();
	PVPModule::AnalysisSquareData(ArenaFight, *newFightData, answer);
	// The matrices from ShowLineUp were made before this opponent was put in, so they are worked
	// out again.
	NewFightUnitCode::InitMatrices(*newFightData);
	if (auto fight = Open<NewFightPanel>()) fight->Init(0, newFightData, ArenaFight);
	LoadPanel::ClosePanel(node);
}

static Vec3 GetPVPGuidePosition(int GuideID) {
	using namespace GuidePositions;
	if (IsTelling(GuideID)) return Nowhere;
	// Each row is a first step, a last step and the panel that knows their places: step 3004 lies
	// within 3003 to 3005 and so belongs to PVPSquarePanel.
	return PointInto({{3001, 3001, "HomeFunctionPanel"},
	                  {3002, 3002, "WildKingMainPanel"},
	                  {3003, 3005, "PVPSquarePanel"},
	                  {3006, 3006, "WildKingMainPanel"},
	                  {3007, 3008, "PVPRankListPanel"},
	                  {3009, 3009, "WildKingMainPanel"},
	                  {3010, 3011, "BossOfWorldExchangePanel"},
	                  {3012, 3012, "WildKingMainPanel"}},
	                 GuideID, OwnPlace(GuideID));
}

static const GuideRange::Of tutorial({
    .first = 2010,
    .last = 3012,
    .position = GetPVPGuidePosition,
    .finish =
        [](bool) {
	        // Noted in the arena's data even when the screen is not open, in which case Me is
	        // null.
	        PVPModule::Arena().isFinishGuide = true;
	        if (WildKingMainPanel::Me) WildKingMainPanel::Me->GuideFinish();
        },
});

// These cases match the WildKingMainPanel rows in GetPVPGuidePosition. A step that is added there
// needs a case here, or it gets the position of an empty node.
Vec3 WildKingMainPanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	case 3002: return PositionOf(At("WildKing/Left/RewardExplain"));
	case 3006: return PositionOf(At("WildKing/Left/Rank"));
	case 3009: return PositionOf(At("WildKing/Right/Exchange"));
	case 3012: return PositionOf(At("WildKing/Right/Fight"));
	default: return PositionOf({});
	}
}
