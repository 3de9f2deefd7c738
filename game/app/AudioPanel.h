#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"

#include <string_view>

/// Music and sounds, played by name.
class AudioPanel : public Component {
public:
	static inline Global<Ref<AudioPanel>> Me;
	void Created() override { Me = this; }

	/// Takes over the volumes from the settings.
	void SetGSystem() {}
	void SetBGAudio(std::string_view name) {}
	void SetWeatherAudio(int WeatherID) {}
	void SetClickBtnAudio() {}
	/// The sound of an opening panel.
	void SetUIOverAudio() {}
};
