#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

namespace NewMapUnitActive {

/// What a unit is seen doing. The names belong to the pictures.
enum class SpineAnimationState {
	rest,
	wailk,
	caizai,
	daiji,
	huikan,
	kanfa1,
	touzhi,
	zoulu,
	siwang,
	daming,
	mubanposui,
	youyong,
	pashang1muban,
	baoxiang1dakai,
	tiaoyue,
	yaohuangshumu,
	jiandongxo,
	cipengxie,
	kanshu2,
	wakuang2,
	yaohuang,
	kanfa,
	shuaigang,
	daijidengdai,
	shouganglayu,
	diaoshangyu,
};

/// Shows a unit at what it does: a row of pictures for each state, "UnitMotion/wailk_1_15" and so on. A state without
/// pictures is over at once.
class SpineAnimationController : public Component {
public:
	std::string unit; ///< the last part of its pictures' names

	/// `action` runs when the pictures have been shown, with `IsLoop` each time; the unit then rests.
	void SetSpineAnimation(SpineAnimationState state, std::function<void()> action, bool IsLoop, float speed);
	SpineAnimationState State() const { return spineAnimationState; }

private:
	SpineAnimationState spineAnimationState = SpineAnimationState::rest;
};

} // namespace NewMapUnitActive
