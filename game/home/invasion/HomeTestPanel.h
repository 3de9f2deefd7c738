#pragma once

#include "engine/draw/Sprite.h"
#include "game/home/invasion/InvasionDialog.h"
#include "game/tasks/plots/HintPlotType.h"

namespace CSV {
class home_test;
}

/// The trial of the egg. Each stage is a story, materials, a wait, a fight and a reward; the screen always shows the
/// first of these that is not done.
class HomeTestPanel : public InvasionDialog<HomeTestPanel> {
public:
	/// Goes on with its present stage.
	void Init();
	/// Leaves the present stage behind, whose reward has been given.
	static void BeginNextStage();

	void FirstFrame() override { Init(); }
	void Frame() override;

private:
	void GoOn();
	bool Tells(int plot, bool isTold, HintPlotType type);
	void NextStage();
	void ShowView(const char *view);
	void ShowPicture(int title, const Sprite *picture, std::string_view desc, int caption);

	void InitEggInfo();
	void InitMaterialUI();
	void HandIn();
	void InitMonsterInfo();
	void StartFormationFight();
	void InitReward();

	const CSV::home_test *home_Test = nullptr;
	bool isWaiting = false, hasRewarded = false;
};
