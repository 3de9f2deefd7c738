#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

#include <functional>
#include <string>
#include <vector>

namespace AnimationEffect {

/// What a fight on the map has brought falls onto the screen and flies out for the player to see. Then the panel closes
/// itself.
class RewardAnimation : public Panel {
public:
	static Global<Ref<RewardAnimation>> Me;
	void Created() override { Me = this; }

	/// The drops as DropModule writes them; the callback runs once, after the panel has closed.
	void Init(const std::vector<std::string> &dropData, std::function<void()> callBack);

private:
	void InitDropList(const std::vector<std::string> &drops);
	Task Fall();
	void AddDropItemCS();
	void EndCallBack();

	std::function<void()> AnimationEndCallBack;
	int icons = 0;
	bool ended = false;
};

}
