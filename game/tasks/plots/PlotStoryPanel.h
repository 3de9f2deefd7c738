#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <string>
#include <vector>

/// Types out the story of the science city. Once it is all there, a tap closes it, and the city is announced.
class PlotStoryPanel : public Dialog<PlotStoryPanel> {
public:
	/// What each stroke adds: a character, together with the blanks or the line breaks before it.
	static std::vector<std::string> Strokes(std::string_view story);

	void Created() override;
	void FirstFrame() override { Init(); }

private:
	void Init();
	Task Typing();
	void OnClickBG();

	bool IsShowEnd = false;
};
