#pragma once

#include "game/home/invasion/InvasionDialog.h"

#include <functional>

struct UnlockTerms;

/// Lists what it takes to open a locked map or level, and opens it.
class InvasionUnLockPanel : public InvasionDialog<InvasionUnLockPanel> {
public:
	void InitMap(int MapID);
	void InitLevel(int LevelID);

	/// Fills a <terms> element.
	static void ShowTerms(Node &view, const UnlockTerms &terms);

private:
	void Fill(int title, int heading, std::string_view desc, const UnlockTerms &terms, std::function<void()> unlock);
};
