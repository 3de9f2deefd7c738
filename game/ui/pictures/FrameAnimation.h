#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

#include <functional>
#include <optional>
#include <vector>

/// Plays a row of pictures on the image of its node, a number of times or for ever, and tells when a certain one has
/// its turn. It goes on while the game is paused.
class FrameAnimation : public Component {
public:
	static constexpr int Stopped = -1; ///< the number of the event that tells the end

	bool preserveAspect = false; ///< keep the widget's size; else it takes that of each picture
	bool endIsHide = false;      ///< hide the node at the end
	FIELDS(preserveAspect, endIsHide)

	/// -1 times is for ever. `FramePara` makes single pictures stay longer or shorter; those beyond its end do not
	/// stay.
	void Play(int times = 1, std::optional<std::vector<float>> FramePara = {});
	void Play(std::vector<const Sprite *> sprites, int times, int FrameRate = 100,
	          std::optional<std::vector<float>> FramePara = {});
	void ResetAsset(std::vector<const Sprite *> sprites);
	void Stop();

	/// Runs the callback once the picture before that number has been shown. The first one registered counts.
	void RegisterEvent(int eventFrame, std::function<void()> callback);
	void ClearEvent() { eventDict.Clear(); }

	void Frame() override;
	void Removed() override;

private:
	void BeginPass();
	void Advance();
	void Show(const Sprite *sprite);
	void RunEvents();

	std::vector<const Sprite *> frameSprites;
	std::optional<std::vector<float>> frameTimePara;
	OrderedMap<int, std::function<void()>> eventDict;
	std::vector<int> EventHappenList; ///< already told in this pass
	int frameRate = 100; ///< pictures a second
	int PlayTimes = 0;   ///< passes to go, with this one
	int curFrame = 0;    ///< the next to be shown
	float timer = 0;     ///< seconds since the last change
	bool isLoop = false, isPlaying = false;
};
