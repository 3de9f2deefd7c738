#pragma once

#include "game/modes/minigames/TileTable.h"
#include "game/modes/minigames/TimedGame.h"
#include "game/modes/minigames/triple/TileLevels.h"
#include "game/ui/dialogs/Dialog.h"

class MapWidgetNature;

namespace ThreeConsumerGames {

/// Who opened a level: the game corner, where the player goes on from level to level; a map element or a snare; or the
/// event of an expedition.
enum class IntoType : int { 三消入口, 解迷入口, 任务串入口 };

/// The triple-tile game. Opened without a word, it goes on with the player's own level.
class ThreeConsumerGamePanel : public Dialog<ThreeConsumerGamePanel, TimedGame> {
public:
	/// A level of the game corner, or of a map element.
	void Init(int Level, IntoType type, std::shared_ptr<MapWidgetNature> widgetNature = {});
	/// For somebody who waits for the outcome and gives rewards of his own; with a limit in seconds, or 0.
	void Init(int Level, IntoType type, Action CallBack, int limitTime, Action failCallBack);

	void Created() override;
	void FirstFrame() override;

	/// It lets the world go on slowly, and stops it in a pause.
	static float WorldSpeed();

protected:
	void Leave() override;
	int WhatIsLost() const override;

private:
	enum class State { Begins, Won, Lost };

	void BindViews();
	void BindHelps();

	// The level
	void Begin();
	void ReStart();
	void OnClickStart();
	void OnClickNext();
	void OnClickReStart();
	void DealAnew();
	void InitStateHintUI();
	void ShowReward(const TileLevels::Reward &reward);
	void GameWon();
	void GameLost();
	bool HasNextLevel() const;

	void CardsMoved();
	void ReLive();
	void OnClickStopBtn();
	/// Says so when the game is held up.
	bool RefusesTap() const;

	Ref<TileTable> table;
	IntoType intoType = IntoType::三消入口;
	std::shared_ptr<MapWidgetNature> widgetNature;
	int level = 0;
	State state = State::Begins;
	double startTime = 0;  ///< of this play, in game time
	bool isStop = false;   ///< a pause
	bool isReLive = false; ///< the one other life of this play is used
};

} // namespace ThreeConsumerGames
