#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

#include <string_view>

/// The settings of this device: sound, music and language on one tab, the ways to other screens on the other. They
/// hold at once and are saved when the panel closes, or the program.
class SystemPanel : public Panel {
public:
	static Global<Ref<SystemPanel>> Me;
	void Created() override;
	void Frame() override;

	int ClickTips = 1; ///< the open tab: 1 other screens, 2 sound and language

	void OnClickTips(std::string_view name);
	void OnClickMusicBtn();
	void OnClickSoundBtn();
	void MusicVolumeChange(float value);
	void SoundVolumeChange(float value);
	void OnClickLanguageBtn();
	void OnClickEvaluate();
	void OnClickCDK();
	void OnClickMail();
	void OnClickQuitBtn();
	void OnClose();

private:
	void BindScreens();
	void SetCaptions();
	void Refresh();
	void ShowScreens();
	void ShowSound();
	void ShowVolume(const char *part, float value);
	void OpenLanguageList(bool open);
};
