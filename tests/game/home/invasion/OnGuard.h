#pragma once

#include "engine/base/Jobs.h"
#include "game/app/Log.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/home/invasion/Battlefield.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

#include <fstream>

/// A hero on the first map of the invasion with its first level chosen, nothing placed and the wait just begun.
class OnGuard : public PlayingTest, protected Battlefield {
protected:
	static constexpr int FirstMap = 1001, FirstLevel = 101;

	void SetUp() override {
		game.Begin("on-guard");
		game.Pass(0.1);
		InvasionRecords::Invasion().SkillDic.Clear(); // so that numbers are those of the tables
		Choose(FirstLevel);
	}

	/// Kills the game and goes on from its last save.
	void Kill() {
		FinishWork();
		game.Restart();
		Do("resume");
		game.Pass(0.1);
	}
	void SaveAndKill() {
		Do("later 1s");
		Kill();
	}
	/// Closes the result of a run, and then its settlement.
	void Settle() {
		Do("tap TaskChallengePanel/Ret");
		game.Pass(0.1);
		for (const char *panel : {"NoviceBenefitPushPanel", "InvasionSettlePanel"}) LoadPanel::ClosePanel(panel);
	}

	/// The errors that the game has logged since it was started, a line for each.
	static std::string Errors() {
		std::ifstream log(Log::GetLogPath());
		std::string errors;
		for (std::string line; std::getline(log, line);)
			if (line.find("Error  :") != line.npos || line.find("Exception:") != line.npos) errors += line + "\n";
		return errors;
	}
};
