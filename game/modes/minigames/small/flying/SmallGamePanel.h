#pragma once

#include "engine/ui/Panel.h"

#include <functional>
#include <vector>

namespace SmallGames {

/// A small game that goes on until the player makes a mistake.
class SmallGame : public Panel {
public:
	void StartGame(std::function<void()> gameOverCallback);
	virtual void ResetGame();
	void GameOver();

	int score = 0;
	bool isGameOver = true;

private:
	std::function<void()> gameOverCallback;
};

/// A bird that falls, and rises with each tap. Columns come towards it; each gap that it has passed is a point.
class SmallGame_1 : public SmallGame {
public:
	float force = 5; ///< of a tap: hundreds of units a second
	FIELDS(force)

	void ResetGame() override;
	void Frame() override;

private:
	struct Column {
		NodeRef view;
		bool isInto = false, isAddScore = false;
	};

	bool IsNeedGenerateColumn() const;
	void GenerateColumn();
	void MoveColumns();
	void MovePlayer();
	bool HasHitSomething() const;
	void CountPassed();

	std::vector<Column> columnList; ///< the oldest first
	float fall = 0;                 ///< of the bird, upwards
};

/// The screen around the small games: a start, and the score at the end. Opened by its name only.
class SmallGamePanel : public Panel {
public:
	void Created() override;
	void Frame() override;

private:
	void OnClickStart();
	void OnGameOver();

	Ref<SmallGame> currentSmallGame;
};

} // namespace SmallGames
