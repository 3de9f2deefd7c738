#pragma once

#include "engine/ui/Panel.h"
#include "game/items/PropInfo.h"

#include <memory>

namespace NewMap_2 {

/// With these the player throws: the node "Throw" of OutMapMainPanel. He holds the button and drags its knob away from
/// the middle to aim; letting go throws, letting go over "Cancel" or in the middle does not. Beside it he changes
/// weapon and arrow: while he holds one of the two switches, what there is lies in a ring around it.
class ThrowControls : public Panel {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	void Hidden() override { LetGo(false); }

	void PointerDown(const PointerEvent &event) override;
	void PointerUp(const PointerEvent &) override { LetGo(true); }
	void DragBegin(const PointerEvent &) override;
	void Drag(const PointerEvent &event) override;

private:
	using Items = Records<PropInfo>;
	void BindSwitch(const char *name, void (ThrowControls::*choose)(const std::shared_ptr<PropInfo> &),
	                const Items &(*all)());
	void OpenRing(NodeRef ring, const Items &items);
	void SetCurrentEquip(const std::shared_ptr<PropInfo> &item);
	void SetCurrentArrow(const std::shared_ptr<PropInfo> &item);

	void ShowThrowBtn();
	void ShowCurrent(const char *path, const std::shared_ptr<PropInfo> &item);
	void LetGo(bool throws);

	bool IsClickThrow = false;
	std::shared_ptr<PropInfo> selected; ///< of the ring, under the finger
	double pressedAt = 0;               ///< one of the switches
};

} // namespace NewMap_2
