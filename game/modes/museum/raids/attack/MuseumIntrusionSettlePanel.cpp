/*
 * Shows how a raid ended, with its stars, score and prizes. Init writes the lines and has
 * ShowOutcome add the description, which for a plain attack alone also chooses the event kept in
 * `luck`. OnClose takes the panel down, pushes that event and then runs the caller's callback.
 */
#include "game/modes/museum/raids/attack/MuseumIntrusionSettlePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/museum/Museum.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

namespace Museum {

COMPONENT_NAME(MuseumIntrusionSettlePanel)
SCREEN(MuseumIntrusionSettlePanel, .taps = Screen::Guided)

using AttackType = MuseumCombatProcess::AttackType;

void MuseumIntrusionSettlePanel::Created() {
	SetText("Title2", Word(Words::Reward));
	SetText("Button/Text", Word(Words::Confirm));
	OnClick("Button", [this] { OnClose(); });
}

void MuseumIntrusionSettlePanel::OnClose() {
	LoadPanel::ClosePanel(node);
	// Event and callback are emptied as they are used, so closing again neither pushes nor calls a
	// second time.
	if (luck) DailyBuff::DailyBuffModule::PushDailyBuff(*std::exchange(luck, {}));
	if (callback) std::exchange(callback, {})();
}

/// What a borrowed exhibit earns is collected in the player's own showroom.
static std::string WhereItPays() {
	enum : int { WaitsInShowroom = 21001, ShowroomIsStored };
	return Word(MuseumCollection::IsShowroomUp() ? WaitsInShowroom : ShowroomIsStored);
}

static std::string Line(int text, std::string value) { return Word(text) + Word(Words::Colon) + std::move(value); }

void MuseumIntrusionSettlePanel::Init(const MuseumCombatProcess &raid, const Records<PropInfo> &propList,
                                      int intrusionIntegral, std::function<void()> closed) {
	callback = std::move(closed);
	enum : int { Reward = 3418, Score = 3461, Stars = 3566, FirstTitle = 3577, LoanTime = 3586 };
	AttackType kind = raid.attackType;
	std::string multiple = "×" + AsText(raid.GetRewardMultiple());
	// The titles stand in the order of AttackType: a kind of value 2 gets text 3579. Reordering
	// that enum would mix them up.
	SetText("Title", Word(FirstTitle + int(kind))); // one for each kind
	SetText("Info/Star", Line(Stars, AsText(raid.totalStar) + "★"));
	SetText("Info/RewardMultiple", kind == AttackType::Recapture ? ""
	                               : kind == AttackType::Steal   ? Line(LoanTime, multiple)
	                                                             : Line(Reward, multiple));
	// A gain gets its plus here, while a loss brings its own minus and 0 stands bare.
	SetText("Info/Integral", kind == AttackType::Steal
	                             ? ""
	                             : Line(Score, (intrusionIntegral > 0 ? "+" : "") + AsText(intrusionIntegral)));
	ShowOutcome(raid);
	Find<RewardList>("Rewards")->Show(propList);
	bool isBorrowed = kind == AttackType::Steal && raid.result == 1;
	// Stays blank when there are prizes. A won loan without any tells where its earnings are
	// collected, and the rest say that there is none.
	SetText("NoReward", !propList.empty() ? "" : isBorrowed ? WhereItPays() : Word(Words::None));
}

void MuseumIntrusionSettlePanel::ShowOutcome(const MuseumCombatProcess &raid) {
	enum : int { Minutes = 2729, Share = 3533, Together = 3568, Win = 3584, Loan = 3592 };
	struct Outcome {
		int desc, won, lost;
	};
	static constexpr Outcome Outcomes[] = {
	    {3569, Win, Words::AttackFailed}, {3581, 3585, 3426}, {3582, 3505, 3490}, {3583, 3506, 3491}}; // by AttackType
	bool isWon = raid.result == 1;
	// Returns early, so a team raid leaves `luck` unset and closing pushes no event.
	if (raid.isTeam && raid.teamRecord) {
		const auto &team = *raid.teamRecord;
		SetText("Info/Desc",
		        Format(Word(Together), team.teammateNickName, team.nickName, Word(isWon ? Win : Words::AttackFailed)));
		return SetText("Info/RewardPercent", Line(Share, AsText(team.rewardPercent) + "%"));
	}
	const Outcome &outcome = Outcomes[raid.attackType];
	SetText("Info/Desc", Format(Word(outcome.desc), raid.nickName, Word(isWon ? outcome.won : outcome.lost)));
	// Looked up in the player's own spoils, so the answer to the report must have been taken in
	// before. A lost fight or an unknown loan leaves the line blank.
	auto loan = isWon && raid.attackType == AttackType::Steal
	                ? Museum::Instance->museumSpoilsInfo.GetSpoils(raid.showcaseInstanceID, raid.userID)
	                : nullptr;
	SetText("Info/RewardPercent", loan ? Line(Loan, AsText(loan->time) + Word(Minutes)) : "");
	if (raid.attackType == AttackType::Attack)
		luck = isWon ? DailyBuff::PushUIEnum::博物馆掠夺胜利 : DailyBuff::PushUIEnum::博物馆掠夺失败;
}

}
