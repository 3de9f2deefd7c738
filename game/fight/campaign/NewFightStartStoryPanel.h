#pragma once

#include "engine/scene/Node.h"
#include "game/ui/dialogs/Dialog.h"

/// The story that opens the campaign: a page is typed, a round window opens on the mountain, and two plots are told
/// while it slides aside and widens. Between these the player taps.
class NewFightStartStoryPanel : public Dialog<NewFightStartStoryPanel> {
public:
	/// When the first plot has been told, and the second.
	void InitState_4();
	void InitState_6();

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	enum class Step { Typing, PageStands, Moving, WindowStands, WindowAside, PictureStands };

	void OnClickBG();
	Task Type();
	/// Types a letter, or a run of blanks or line breaks with the letter after it.
	void TypeNext();
	void FinishPage();
	void Begin(Task move);
	void AwaitTap(Step next);
	Task Prompt();
	Task OpenWindow();
	Task Grow(float width, float speed, Step next);
	Task Slide();
	Task FadeAway();

	Step State = Step::Typing;
	std::u32string StoryDescArray, StoryDesc; ///< the page, and what is typed of it
	size_t arrayindex = 0;
	NodeRef window;
	float aside = 0; ///< how far the window has slid from the middle
};
