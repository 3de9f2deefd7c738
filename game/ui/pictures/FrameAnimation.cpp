/*
 * Steps through a row of sprites on real time. Play sets the number of passes and BeginPass
 * prepares each one. Frame runs the events that are due and, once the wait is over, lets Advance
 * show the next picture, begin another pass or call Stop.
 */
#include "game/ui/pictures/FrameAnimation.h"

#include "engine/draw/Pictures.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "game/app/Log.h"

#include <algorithm>

COMPONENT_NAME(FrameAnimation)

void FrameAnimation::ResetAsset(std::vector<const Sprite *> sprites) {
	// An empty row keeps the pictures that are already there.
	if (!sprites.empty()) frameSprites = std::move(sprites);
}

void FrameAnimation::Play(std::vector<const Sprite *> sprites, int times, int rate,
                          std::optional<std::vector<float>> para) {
	ResetAsset(std::move(sprites));
	// At least 1, since the waits are divided by it.
	frameRate = std::max(1, rate);
	Play(times, std::move(para));
}

void FrameAnimation::Play(int times, std::optional<std::vector<float>> para) {
	frameTimePara = std::move(para);
	PlayTimes = times;
	isLoop = times == -1;
	BeginPass();
}

void FrameAnimation::BeginPass() {
	curFrame = 0;
	// Begins as a full wait, so that the first picture does not have to wait for its turn.
	timer = 1.0f / float(frameRate);
	EventHappenList.clear();
	node->Find<Image>("")->Enable(true);
	isPlaying = true;
}

void FrameAnimation::Stop() {
	isPlaying = false;
	// Taken out first, since the callback may stop it again or begin the next play.
	auto events = std::exchange(eventDict, {});
	if (auto *stopped = events.Find(Stopped); stopped && *stopped) (*stopped)();
	// Asked again, because the callback may have begun a new play, which must stay visible.
	if (endIsHide && !isPlaying) node->Show(false);
}

void FrameAnimation::RegisterEvent(int eventFrame, std::function<void()> callback) {
	eventDict.Add(eventFrame, std::move(callback));
}

void FrameAnimation::Show(const Sprite *sprite) {
	auto image = node->Find<Image>("");
	image->sprite = sprite;
	if (!preserveAspect) image->NativeSize();
}

void FrameAnimation::RunEvents() {
	// Gathered first, since a callback may register, clear or stop and so change eventDict during
	// the walk.
	std::vector<std::pair<int, std::function<void()>>> due;
	for (auto &[frame, callback] : eventDict) {
		if (frame != curFrame) continue;
		if (std::find(EventHappenList.begin(), EventHappenList.end(), frame) == EventHappenList.end())
			due.emplace_back(frame, callback);
	}
	for (auto &[frame, callback] : due) {
		EventHappenList.push_back(frame);
		// Outside a loop an event is told once in all its passes, in a loop once in each. It goes
		// before the call, so the callback can register the same number anew.
		if (!isLoop) eventDict.Erase(frame);
		if (callback) callback();
	}
}

void FrameAnimation::Frame() {
	RunEvents();
	if (!isPlaying) return;
	timer += Clock::RealStep();
	float factor = 1;
	// The factor belongs to the wait before picture curFrame: at a rate of 10, a 2 at index 3 lets
	// 0.2 seconds pass before picture 3.
	if (frameTimePara) factor = curFrame < int(frameTimePara->size()) ? (*frameTimePara)[curFrame] : 0;
	if (timer < factor / float(frameRate)) return;
	timer = 0;
	Advance();
}

void FrameAnimation::Advance() {
	// Missing pictures are skipped at once and take no time.
	while (curFrame < int(frameSprites.size()) && !frameSprites[curFrame]) {
		Log::Error("没有此图片：{0}", curFrame);
		curFrame++;
	}
	if (curFrame < int(frameSprites.size())) {
		Show(frameSprites[curFrame++]);
		return;
	}
	curFrame = 0;
	// With 3 times, the first two passes leave 2 and then 1 to go, and the end of the third stops.
	// In a loop the count does not matter.
	if (isLoop || PlayTimes > 1) {
		PlayTimes--;
		BeginPass();
	} else {
		Stop();
	}
}

void FrameAnimation::Removed() { Pictures::Trim(); }
