#pragma once

#include "engine/base/Json.h"

#include <functional>
#include <memory>

/// What the game expects of an advert SDK. On a desktop computer its videos are practice adverts, and its settings are
/// used for nothing. Every answer comes in a later frame; the quirks of `DeskHost` for "LoadAd" and "playVideoAd" hold
/// here too.
namespace AdvertKit {

struct Watcher {
	std::function<void(bool isValid)> rewarded;
	std::function<void()> closed, failed;
};

/// One that was loaded.
class Video {
public:
	/// After it the SDK may offer a second, if `mayPlayAgain` allows it the so manieth time; `again` watches that one.
	void Play(Watcher watcher, Watcher again, std::function<bool(int count)> mayPlayAgain) const;
};

struct Loader {
	std::function<void()> failed;
	std::function<void(std::shared_ptr<Video>)> loaded;
	std::function<void()> cached; ///< it can be played at once
};

void Start(const Json &settings, std::function<void(bool isStarted)> started);
void Load(const Json &request, Loader loader);

} // namespace AdvertKit
