#pragma once

#include "engine/ui/Panel.h"

#include <functional>
#include <vector>

/// What the zoom uncovers: the last fog goes, or the volcano comes.
enum class FocusingAnimationType : int { NewMap, VolcanicIsland };

/// Zooms the world map in on a place and back. Its node's child "Map" is the picture; all the others but "Make" keep
/// their places on it.
class FocusingAnimation : public Panel {
public:
	static Global<Ref<FocusingAnimation>> Me;
	bool ing = false; ///< it runs, and takes no orders

	/// `targetPosition` is that of the picture, as far as it still covers the screen there.
	void StartAnimation(Vec3 targetScale, Vec3 targetPosition, FocusingAnimationType type,
	                    std::function<void()> callback);
	/// Back to where it began. Without the animation that is at once, and nobody is called back.
	void Reduction(bool playAnimation, std::function<void()> callback);
	void Created() override;

private:
	struct View {
		Vec3 scale{1, 1, 1}, position;
	};
	void Apply(View view);
	Task Zoom(View to);
	Task Fade(Ref<Image> picture, float from, float to);
	Task Play(Task first, Task second, std::function<void()> callback);

	NodeRef mapImage;
	std::vector<std::pair<NodeRef, Vec3>> children; ///< with their distances from the picture's middle
	View origin;
};
