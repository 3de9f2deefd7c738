/*
 * Plays the opening story as a chain of steps kept in State. A tap starts a timed move, during
 * which State is Moving and further taps do nothing; when the move ends, AwaitTap names the step
 * that the next tap continues from. The two plots run in HintPlotPanel, and InitState_4 and
 * InitState_6 take up the chain after them. FadeAway ends it by opening the campaign and closing
 * the panel.
 */
#include "game/fight/campaign/NewFightStartStoryPanel.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Canvas.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/HintPlotType.h"
#include "game/ui/LoadPanel.h"
#include "game/world/mainscreen/FunctionpenHintPanel.h"
#include "tables/layer_start.h"

#include <algorithm>

COMPONENT_NAME(NewFightStartStoryPanel)

namespace {

constexpr int PageID = 1, FirstPlot = 15001, SecondPlot = 15002;
constexpr int CampaignFeature = 7; ///< a row of function_open_def
constexpr char32_t LineBreak = U'|';

void Tell(int plot, HintPlotType type) {
	if (auto story = Open<HintPlotPanel>()) story->Init(plot, 0, type);
}

} // namespace

void NewFightStartStoryPanel::Created() {
	window = At("Scene");
	OnClick("BG", &NewFightStartStoryPanel::OnClickBG);
}

void NewFightStartStoryPanel::FirstFrame() {
	// Each break becomes a single character that TypeNext can recognise, and the text is split
	// into whole code points so that no letter is cut into bytes.
	if (auto *page = CSV::layer_start::Get(PageID))
		StoryDescArray = ToCodes(Replace(DescFormat::GetDesc(page->layers_desc()), "<br/>", "|"));
	Run(Type());
}

void NewFightStartStoryPanel::OnClickBG() {
	switch (State) {
	case Step::Typing:
		// The typing task must end first, or it would go on beside this loop and finish the page a
		// second time.
		StopAll();
		while (arrayindex < StoryDescArray.size()) TypeNext();
		return FinishPage();
	case Step::PageStands: return Begin(OpenWindow());
	case Step::WindowStands: Begin({}); return Tell(FirstPlot, HintPlotType::新战斗推图对话剧情一段);
	case Step::WindowAside: Begin({}); return Tell(SecondPlot, HintPlotType::新战斗推图对话剧情二段);
	case Step::PictureStands: return Begin(FadeAway());
	case Step::Moving: return;
	}
}

/// Without a move the present step stays, so that a plot that was cut short can be told again.
void NewFightStartStoryPanel::Begin(Task move) {
	// This also ends a Prompt that is still waiting, which would otherwise show the tap hint in
	// the middle of the next move.
	StopAll();
	At("ClickHint")->Show(false);
	if (move.await_ready()) return;
	State = Step::Moving;
	Run(std::move(move));
}

void NewFightStartStoryPanel::AwaitTap(Step next) {
	// The tap counts from this moment; the hint that asks for it follows two seconds later.
	State = next;
	Run(Prompt());
}

Task NewFightStartStoryPanel::Prompt() {
	co_await Seconds(2);
	At("ClickHint")->Show(true);
}

// The page

Task NewFightStartStoryPanel::Type() {
	constexpr double LetterTime = 0.1;
	while (arrayindex < StoryDescArray.size()) {
		if (AudioPanel::Me) AudioPanel::Me->SetOtherSound("type");
		TypeNext();
		co_await Seconds(LetterTime);
	}
	FinishPage();
}

void NewFightStartStoryPanel::TypeNext() {
	char32_t first = StoryDescArray[arrayindex];
	if (first == U' ' || first == LineBreak) {
		// A run that reaches the end of the page makes the search return npos, which min turns
		// into the length of the page.
		size_t end = std::min(StoryDescArray.find_first_not_of(first, arrayindex), StoryDescArray.size());
		// The exchange moves the index past the run and yields its old value. For "a||b" at index
		// 1, end is 3 and count is 2: two line breaks are added, and the b follows in the same
		// call.
		size_t count = end - std::exchange(arrayindex, end);
		StoryDesc +=
		    first == U' ' ? std::u32string(count, U' ') : U"<size=10>" + std::u32string(count, U'\n') + U"</size>";
	}
	// Nothing is left to type when the page ends in blanks or breaks.
	if (arrayindex < StoryDescArray.size()) StoryDesc += StoryDescArray[arrayindex++];
	SetText("Story/Text", FromCodes(StoryDesc));
}

void NewFightStartStoryPanel::FinishPage() {
	if (AudioPanel::Me) AudioPanel::Me->StopOtherSound();
	AwaitTap(Step::PageStands);
}

// The window

/// The picture behind it stays where it is. What the player plays in can change its size.
void NewFightStartStoryPanel::Frame() {
	constexpr float Height = 300; // above the lower edge
	// Positions count from the middle of the canvas. At a height of 800 the lower edge is at -400,
	// so the window stands at -100.
	Vec2 place{aside, Height - Canvas::Size().y / 2};
	window->SetLocalPos(place);
	window->At("Image")->SetSize(Canvas::Size());
	// The image is a child of the window and would move with it; the opposite offset cancels that.
	// With the window 365 to the right, the image sits 365 to the left inside it.
	window->At("Image")->SetLocalPos(-place);
}

Task NewFightStartStoryPanel::OpenWindow() {
	constexpr float Width = 400, Speed = 200;
	for (auto page = Find<Group>("Story"); page->alpha > 0; page->alpha = MoveTowards(page->alpha, 0, Clock::Step()))
		co_await NextFrame();
	At("Story")->Show(false);
	window->Show(true);
	co_await Grow(Width, Speed, Step::WindowStands);
}

Task NewFightStartStoryPanel::Grow(float width, float speed, Step next) {
	// Both sides grow by the same amount each frame, and only the width is tested, so the last
	// step may go slightly beyond it.
	while (window->Size().x < width) {
		co_await NextFrame();
		window->SetSize(window->Size() + Vec2{speed, speed} * Clock::Step());
	}
	AwaitTap(next);
}

void NewFightStartStoryPanel::InitState_4() { Begin(Slide()); }

Task NewFightStartStoryPanel::Slide() {
	constexpr float Aside = 365, Speed = 600;
	// MoveTowards lands exactly on its target, so the comparison of floats does end the loop. The
	// slide takes about 0.6 seconds.
	while (aside != Aside) {
		co_await NextFrame();
		aside = MoveTowards(aside, Aside, Speed * Clock::Step());
	}
	AwaitTap(Step::WindowAside);
}

void NewFightStartStoryPanel::InitState_6() {
	constexpr float Width = 2500, Speed = 1800;
	Begin(Grow(Width, Speed, Step::PictureStands));
}

Task NewFightStartStoryPanel::FadeAway() {
	constexpr float FadeTime = 1.5f;
	Find<Image>("BG")->color.a = 0;
	for (auto all = node->Get<Group>(); all->alpha > 0;
	     all->alpha = MoveTowards(all->alpha, 0, Clock::Step() / FadeTime))
		co_await NextFrame();
	// The campaign opens only once the fade has run to its end, just before the notice tells of
	// it.
	NewFightTowerModule::Ladder().IsOpen = true;
	if (auto notice = Open<FunctionpenHintPanel>()) notice->Init({CampaignFeature});
	TalkingDataMoudle::GameEventMonitor("新战斗引导完成");
	LoadPanel::ClosePanel(node);
}
