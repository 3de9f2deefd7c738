/*
 * Plays a unit's state as a row of pictures. SetSpineAnimation gathers them with PicturesOf, hands
 * them to the node's FrameAnimation, which it adds if there is none, and registers what happens at
 * the end. A request for the state already held is ignored, and its action is dropped with it.
 */
#include "game/ui/pictures/SpineAnimationController.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/ui/pictures/FrameAnimation.h"

#include <algorithm>

namespace NewMapUnitActive {

// Indexed by the state's number, so the order must stay that of SpineAnimationState.
static constexpr const char *Names[] = {
    "rest",    "wailk",         "caizai",       "daiji",        "huikan",     "kanfa1",        "touzhi",
    "zoulu",   "siwang",        "daming",       "mubanposui",   "youyong",    "pashang1muban", "baoxiang1dakai",
    "tiaoyue", "yaohuangshumu", "jiandongxo",   "cipengxie",    "kanshu2",    "wakuang2",      "yaohuang",
    "kanfa",   "shuaigang",     "daijidengdai", "shouganglayu", "diaoshangyu"};

static constexpr Art Motion{"UnitMotion", Art::Silent, Art::None};

static std::vector<const Sprite *> PicturesOf(const std::string &unit, SpineAnimationState state) {
	std::vector<const Sprite *> pictures;
	// Numbers start at 1 and the first gap ends the row, so pictures behind a gap are not found.
	while (auto *next = Motion(Format("{0}_{1}_{2}", Names[int(state)], int(pictures.size()) + 1, unit)))
		pictures.push_back(next);
	return pictures;
}

void SpineAnimationController::SetSpineAnimation(SpineAnimationState state, std::function<void()> action, bool IsLoop,
                                                 float speed) {
	constexpr float PicturesASecond = 5;
	if (state == spineAnimationState) return;
	std::vector<const Sprite *> pictures = PicturesOf(unit, state);
	auto ends = [this, action = std::move(action)] {
		// Without an action the state stays as it was set. Otherwise it goes back to rest first,
		// so that the action can ask for the same state again.
		if (!action) return;
		spineAnimationState = SpineAnimationState::rest;
		action();
	};
	spineAnimationState = state;
	if (pictures.empty()) {
		spineAnimationState = SpineAnimationState::rest;
		return ends();
	}
	auto player = node->Get<FrameAnimation>();
	if (!player) player = node->Add<FrameAnimation>();
	player->Stop();
	player->ClearEvent();
	player->preserveAspect = true;
	// Counted before the pictures are moved away.
	int last = int(pictures.size());
	// Rounded down, but at least 1: speed 1.5 gives 7, speed 0.1 gives 1.
	player->Play(std::move(pictures), IsLoop ? -1 : 1, std::max(1, int(PicturesASecond * speed)));
	player->RegisterEvent(last, ends);
}

} // namespace NewMapUnitActive
