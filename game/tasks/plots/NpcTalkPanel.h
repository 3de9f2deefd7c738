#pragma once

#include "engine/base/Global.h"
#include "game/tasks/plots/PlotLines.h"

#include <functional>

/// A talk with somebody who stands on a map.
class NpcTalkPanel : public PlotLines {
public:
	static Global<Ref<NpcTalkPanel>> Me;
	void Created() override;

	/// What a map element has to say, which depends on the player's main task.
	void Init(int id);
	/// Any story. The callback runs when it is over.
	void InitByPlotID(int ID, std::function<void()> callback);
	void OnClickBG();

private:
	void PlacePicture(NodeRef picture, const CSV::plot_def &row) override { picture->SetLocalPos({0, 0}); }

	std::function<void()> onCloseCallback;
};
