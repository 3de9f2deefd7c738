#pragma once

#include "engine/base/Json.h"
#include "engine/scene/Hold.h"
#include "engine/scene/Node.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/FightReplay.h"
#include "game/save/Records.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>
#include <optional>

class FormationBoard;
class OrderStrip;
class UnitCard;
struct PropInfo;

/// The screen of every formation fight. It lets the engine work the fight out, replays it under the player's controls,
/// and hands the result to the FightMode of its type. It may be closed at any moment: a fight whose result was reported
/// is then settled, any other was not fought.
///
///     if (auto screen = Open<NewFightPanel>()) screen->Init(0, data, NewFightType::裂缝);
class NewFightPanel : public Dialog<NewFightPanel>, public GuideTarget {
public:
	using EndCallback = std::function<void(int result)>;
	static constexpr int GotAway = 2556; ///< a text

	/// `lv` is the layer or event within the mode, FightMaxNum the number of fights in a row.
	void Init(int lv, std::shared_ptr<NewFightData> data, NewFightType type, int FightMaxNum = 1,
	          EndCallback callback = nullptr, Records<PropInfo> usedProps = {}, int otherPara = 0);
	/// Replays a fight of the tournament that the opponent has simulated. One that cannot be read closes the screen.
	void FightStartByJsonData(std::shared_ptr<NewFightData> data, const Json &json);
	/// Begins a run of so many further fights, and goes on to the next of a run.
	void ReStartFight(int FightNum);
	void NextSession();

	// For the modes.

	std::unique_ptr<FightSimulation> fight;
	EndCallback fightEndCallback;
	Records<PropInfo> usePropList; ///< spent on the fight
	Records<PropInfo> runSpoils;   ///< of the fights of a run, until they are listed
	int FightMaxSession = 1, FightNowSession = 0;
	double heroStartHp = 0, sessionStartHp = 0; ///< before the whole run, and before its present fight

	const std::shared_ptr<NewFightData> &Data() const { return fight->fightData; }
	bool IsWon() const { return fight->FightResult == FightSimulation::Won; }
	/// Null until the fight is worked out.
	const FightReplay *Replay() const { return replay.get(); }
	int FightRound() const { return replay ? replay->FightRound : 1; }
	/// Since the first action was shown; -1 before.
	double SecondsShown() const;
	/// The fight was simulated by the opponent, whose own team is then on the right.
	bool IsFromDocument() const { return isFromDocument; }
	/// Of all hit points of a side.
	float ShareLeft(bool players) const;
	void ShowCamps(const std::string &left, const std::string &right, bool ownIsLeft);

	void RestoreHero() const;
	/// A hero who has fallen gets that share of the hit points with which he began, or the usual one, and at least 1.
	void RaiseFallenHero(std::optional<float> share = {}) const;
	static void ShowHeroHp();
	/// Whether a fight of that type is replayed, or its settlement open.
	static bool Shows(NewFightType type);

	bool StopsWorld() const { return mode && mode->stopsWorld; }
	void OnClickStopBtn();
	void onClickPass();
	void Escape();
	/// Closes the screen without a settlement.
	void Leave();

	void Created() override;
	void Frame() override;
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	void Prepare(std::shared_ptr<NewFightData> data, NewFightType type, int lv, int otherPara);
	void StartSession();
	Task AwaitStart();
	void BeginReplay();
	Task Watch();
	void FightEnd();
	void CountWin() const;
	void TellOfEnd() const;

	void InitSquare();
	void SetHp();
	void ResetHeroHp(int least = 0) const;
	void ToShowOverallBuff();
	void ShowFightHint();
	void ShowRound();
	void OnClickUnitItem(NodeRef view, const std::shared_ptr<FightUnit> &unit);
	void OnClickInfoSwitch();
	void ShowUnitPage();
	void KeepCardTrue();

	void ApplySpeed();
	void OnClickSpeedBtn();
	void OnClickContinue();
	void OnClickRet();
	void OnClickQuitBtn();
	/// Also when he is down.
	void GetAway();
	bool OffersEscape() const;
	void OnClickBG();

	const FightMode *mode = nullptr;
	std::unique_ptr<FightReplay> replay;
	Ref<FormationBoard> board;
	Ref<OrderStrip> order;
	Ref<UnitCard> card;
	NodeRef StopBtn, PassBtn;
	std::shared_ptr<FightUnit> clickUnit;
	NodeRef clickedView;
	bool showsSkills = false; ///< on the card, in place of the buffs
	bool settled = false, isFromDocument = false;
	bool isHeroUp = false; ///< as the fight began; his companions may fight several without him
	Clock::Hold pause;
	float AnimationSpeedPara = 1;
	std::optional<double> FightStartTime, EscapeFailTime;
};
