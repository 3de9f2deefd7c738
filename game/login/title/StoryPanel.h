#pragma once

#include "engine/ui/Panel.h"

/// The opening story of a new game: six pages, written letter by letter over their pictures. At its end the game
/// begins. Who has seen it to the end once may skip it from then on.
class StoryPanel : public Panel {
public:
	void Created() override;

	int PageID = 1;
	std::string StoryDesc; ///< what has been written of this page

	void OnClickNext();
	void OnClickPass() { Finish(); }
	/// Writes the rest of the page at once.
	void OnClickBG();

private:
	static constexpr int Pages = 6;
	void ShowPage();
	Task Write();
	/// Adds the next letter, together with blanks or line breaks before it.
	void AddStep();
	void ShowText();
	void Finish();
	static Task SaveNewGame();

	std::u32string StoryDescArray; ///< the whole page
	size_t arrayindex = 0;         ///< the next letter
};
