#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

namespace WheelBattle {

/// Leads to the line-ups of others: first the layers, then the levels of one. Those without a line-up are locked.
class SuggestBrowserPanel : public Dialog<SuggestBrowserPanel>, public GuideTarget {
public:
	void Created() override;
	void FirstFrame() override { Show(0); }
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	/// With 0 all layers.
	void Show(int layer);
	void AddEntry(int number, const std::string &name, bool isOpen, std::function<void()> open);

	int tmp_SelectLayer = 0;
};

} // namespace WheelBattle
