/*
 * Fades through a row of pictures with two images: `next` gains opacity over `old`, which then
 * takes the same picture, so that `next` can start again from clear without a visible jump.
 */
#include "game/world/riddles/PlotSpineAnimationPlay.h"

#include "game/world/riddles/PuzzleAniamtionPlay.h"

COMPONENT_NAME(PlotSpineAnimationPlay)

static constexpr float FadeSeconds = 0.4f, StaySeconds = 0.6f;

void PlotSpineAnimationPlay::Init(std::string PathName, std::string AnimationName,
                                  std::function<void()> FinishCallback) {
	// The callback of a scene that is cut short here is not called.
	StopAll();
	Run(Play(PuzzleFrames(PathName + "/" + AnimationName), std::move(FinishCallback)));
}

Task PlotSpineAnimationPlay::Play(std::vector<const Sprite *> frames, std::function<void()> FinishCallBack) {
	auto old = Find<Image>("SkeletonGraphic"), next = Find<Image>("SkeletonGraphic/Next");
	if (!frames.empty()) old->sprite = frames.front();
	for (const Sprite *frame : frames) {
		next->sprite = frame;
		// With steps of 0.1 seconds alpha grows by 0.25 a frame, so a fade takes about four
		// frames.
		for (float alpha = 0; alpha < 1; alpha += Clock::Step() / FadeSeconds) {
			next->color.a = alpha;
			co_await NextFrame();
		}
		old->sprite = frame;
		co_await Seconds(StaySeconds);
	}
	if (FinishCallBack) FinishCallBack();
}
