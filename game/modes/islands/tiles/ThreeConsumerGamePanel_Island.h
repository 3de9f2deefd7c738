#pragma once

#include "game/modes/islands/ElimimateFightData.h"
#include "game/modes/islands/tiles/TileStrength.h"
#include "game/ui/dialogs/Dialog.h"

namespace ThreeConsumerGames {
class TileTable;
}

namespace IslandsPlunder {

class TileBattlefield;

/// The tile challenge. Round after round the player clears a board against the clock, and then his five companions
/// attack the monsters that guard the island, the harder the more he has cleared.
class ThreeConsumerGamePanel_Island : public Dialog<ThreeConsumerGamePanel_Island> {
public:
	/// The fight for that island, which the service has begun, with the camps that it has chosen.
	void Init(std::shared_ptr<Island> island, const Json &monsterInfo);

	void Created() override;
	void Frame() override;
	void Hidden() override;

	/// Whether cards can be taken now.
	bool IsPlaying() const { return state == State::Playing; }
	/// It lets the world go on slowly, and stops it in a pause.
	static float WorldSpeed();

private:
	enum class State { Ready, Playing, Attack, Finished };

	// The challenge, from its first board to the report
	Task Play();
	Task ShowBanner(int text);
	void InitThreeConsumer();
	void InitCardColor();
	void StartRound();
	Task ShareTime(int seconds);
	float Strength(int pet) const;
	void ShowStrength();
	void EndRound();
	void Finish();
	void DataReporting();
	void Judge(ElimimateFightData::Verdict verdict, const Json &answer);
	void Settle(bool isWon);
	void Close();

	// The clock
	double Left() const;
	/// The player does something else, for which the clock waits.
	bool IsHeld() const;
	void ShowTime(double seconds);
	void Tick(bool on);
	void Delay(double seconds);

	// The buttons
	bool RefusesTap(bool isTool) const;
	bool RefusesPause() const;
	void Hold(bool on);
	void OnClickStopBtn();
	void OnClickHelp();
	Task Help();
	Task Explain();
	void OnClose();
	void OnStay() { Hold(false); }
	void GiveUpReport();
	void Exit();
	using Handler = void (ThreeConsumerGamePanel_Island::*)();
	void Ask(int question, int yes, int no, Handler onYes, Handler onNo);

	Ref<ThreeConsumerGames::TileTable> table;
	Ref<TileBattlefield> field;
	TileStrength strength;
	ElimimateRoundData elimimateRoundData;
	State state = State::Ready;
	bool isStop = false; ///< a pause
	bool isTicking = false;
	int ElimimateLevelLimitTime = 0;
	double StartTime = 0;      ///< of the round, in game time without the pauses
	double TotalStartTime = 0; ///< of the whole run, in real time; the service counts from there, too
	double ClickStopTime = -1; ///< when a pause was begun or ended last, in game time
};

} // namespace IslandsPlunder
