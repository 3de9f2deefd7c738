/*
 * Steps through numbered pictures at a fixed rate. PlayAnimation() sets the state, Frame() draws
 * from it and brings the node's scale towards 1, and End() clears the state and calls back.
 * PuzzleFrames() gathers the pictures, for PlotSpineAnimationPlay as well.
 */
#include "game/world/riddles/PuzzleAniamtionPlay.h"

#include "game/app/media/LoadSprite.h"

COMPONENT_NAME(PuzzleAniamtionPlay)

static constexpr int Whirlpool = 2;
static constexpr double FramesPerSecond = 8;

std::vector<const Sprite *> PuzzleFrames(const std::string &name) {
	constexpr Art Frame{"Puzzle", Art::Silent, Art::None};
	std::vector<const Sprite *> frames;
	while (const Sprite *next = Frame(name + "_" + AsText(int(frames.size()) + 1))) frames.push_back(next);
	return frames;
}

void PuzzleAniamtionPlay::PlayAnimation(int ID, float StartScale, float PlayAllTime, Vec3 position,
                                        std::function<void()> CallBack) {
	AnimationID = ID;
	StartTime = Clock::Game();
	PlayTime = PlayAllTime;
	EndCallBack = std::move(CallBack);
	frames = PuzzleFrames("Scene/" + AsText(ID));
	// Scale 1 is reached after half the time: from 3 with 4 seconds to play, (3 - 1) / 2 takes off
	// 1 a second.
	ScaleChangeSpeed = PlayTime > 0 ? (StartScale - 1) / (PlayTime / 2) : 0;
	node->SetLocalPos(position);
	if (StartScale != 0) node->scale = {StartScale, StartScale, StartScale};
	node->Find<Image>("")->color = {};
}

void PuzzleAniamtionPlay::Frame() {
	if (AnimationID == 0) return;
	double seconds = Clock::Game() - StartTime;
	auto shown = size_t(seconds * FramesPerSecond);
	// Five pictures last 0.625 seconds; with a PlayTime of 2 they repeat until that has passed
	// too.
	if (frames.empty() || (shown >= frames.size() && seconds > PlayTime)) return End();
	auto picture = node->Find<Image>("");
	picture->sprite = frames[shown % frames.size()];
	picture->NativeSize();
	Shrink();
	if (AnimationID == Whirlpool && PlayTime > 0)
		picture->color.a = std::max(0.0f, picture->color.a - Clock::Step() / PlayTime);
}

void PuzzleAniamtionPlay::Shrink() {
	float scale = std::max(1.0f, node->scale.x - ScaleChangeSpeed * Clock::Step());
	node->scale = {scale, scale, 1};
}

void PuzzleAniamtionPlay::End() {
	AnimationID = 0;
	node->SetSize({});
	node->Parent()->Show(false);
	// Emptied before the call, since the callback may start the next animation and set a new one.
	if (auto callback = std::exchange(EndCallBack, {})) callback();
}
