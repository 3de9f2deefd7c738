/*
 * Runs the settings window, which has two pages: ways to other screens, and sound with language.
 * Created binds the controls once; after that Refresh shows the page that ClickTips names and
 * fills it from the system data. Controls write their changes into that data at once, while the
 * file is saved when the page changes, the window closes, or the program pauses or quits. A change
 * of language sets the captions again in the open window.
 */
#include "game/login/SystemPanel.h"

#include "engine/App.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/SetLanguage.h"
#include "game/login/DataExceptionPanel.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/net/mail/MailPanel.h"
#include "game/save/FileSaveData.h"
#include "game/shop/offers/gifts/CDKPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>

COMPONENT_NAME(SystemPanel)
SCREEN(SystemPanel, .world = Screen::SlowAsMenu)

Global<Ref<SystemPanel>> SystemPanel::Me;

static bool IsStore(std::initializer_list<const char *> names) {
	return std::find(names.begin(), names.end(), FileSaveData::Me->Platform) != names.end();
}

/// In that language itself.
static std::string LanguageName(int language) {
	// Languages 2 and 3 share a name: 0 gives text 680, 1 gives 681, and both 2 and 3 give 682.
	// Other numbers give an empty text.
	return language >= 0 && language <= 3 ? Word(680 + std::min(language, 2)) : "";
}

void SystemPanel::Created() {
	Me = this;
	BindScreens();
	for (const char *tab : {"1", "2"})
		OnClick(Format("Tips/{0}", tab), [self = Ref(this), tab] { self->OnClickTips(tab); });
	OnClick("Music/1/Button", &SystemPanel::OnClickMusicBtn);
	OnClick("Music/2/Button", &SystemPanel::OnClickSoundBtn);
	Find<Slider>("Music/1/Slider")->changed.Add([self = Ref(this)](float value) { self->MusicVolumeChange(value); });
	Find<Slider>("Music/2/Slider")->changed.Add([self = Ref(this)](float value) { self->SoundVolumeChange(value); });
	OnClick("Music/Language", &SystemPanel::OnClickLanguageBtn);
	// The name of each entry's node is the number of its language, here and in OnClickLanguageBtn,
	// so renaming a node changes what it selects.
	for (const NodeRef &item : At("Music/LanguageList/Viewport/Content")->Children())
		item->Find<Button>("")->click.Add([item] { SetLanguage::Change(ToInt(item->name)); });
	OnClick("Ret", &SystemPanel::OnClose);
	// ShowSound also folds the language list, so the list closes once a language is chosen.
	SetLanguage::changed->Add(*this, [this] {
		SetCaptions();
		ShowSound();
	});
	// Whoever closes the window here keeps what he has set, also at the title, where no game is saved.
	auto save = [] {
		// While that panel is up, the loaded data is unusable and must not be written out.
		if (!DataExceptionPanel::Me) FileSaveData::SaveFile();
	};
	App::Paused().Add(*this, [save](bool) { save(); });
	App::Quitting().Add(*this, save);
	SetCaptions();
	Refresh();
}

void SystemPanel::BindScreens() {
	static constexpr std::pair<const char *, const char *> Screens[] = {
	    {"Game/Achievement", "GameAchievementPanel"},
	    {"Game/Share", "ShareListPanel"},
	    {"Game/ResetName", "ResetNamePanel"},
	    {"Game/Leaderboard", "LeaderboardPanel"},
	    {"Game/Privacy", "PrivacyPanel"},
	    {"Game/Agreement", "AgreementPanel"},
	};
	// These open while the settings window stays; the code and mail buttons bound below close it.
	for (auto [button, panel] : Screens) OnClick(button, [panel] { LoadPanel::AddPanel(panel); });
	OnClick("Game/Evaluate", &SystemPanel::OnClickEvaluate);
	OnClick("Game/CDK", &SystemPanel::OnClickCDK);
	OnClick("Game/Mail", &SystemPanel::OnClickMail);
	OnClick("Game/Quit", &SystemPanel::OnClickQuitBtn);
}

void SystemPanel::SetCaptions() {
	static constexpr std::pair<const char *, int> Captions[] = {
	    {"Tips/1/Text", 650},           {"Tips/2/Text", 651},
	    {"Game/Achievement/Text", 388}, {"Game/Leaderboard/Text", 401},
	    {"Game/Quit/Text", 731},        {"Game/Evaluate/Text", 691},
	    {"Game/Share/Text", 699},       {"Game/ResetName/Text", 1330},
	    {"Game/CDK/Text", 2588},        {"Game/Privacy/Text", 1295},
	    {"Game/Agreement/Text", 675},   {"Game/Mail/Text", 2872},
	    {"Music/1/Title", 531},         {"Music/2/Title", 532},
	    {"Music/LanguageTitle", 679},   {"Title", 529},
	};
	for (auto [path, word] : Captions) SetText(path, Word(word));
	// Not in the table, because this text depends on the chosen language and not on a fixed
	// number.
	SetText("Music/Language/Text", LanguageName(System().language));
}

void SystemPanel::OnClickTips(std::string_view name) {
	FileSaveData::SaveFile(); // from the other page the program can be left
	// Has to be set before Refresh, which reads it to choose the page.
	ClickTips = ToInt(name);
	Refresh();
}

void SystemPanel::Refresh() {
	for (int tab : {1, 2}) ShowAsTab(At(Format("Tips/{0}", tab)), tab == ClickTips);
	At("Game")->Show(ClickTips == 1);
	At("Music")->Show(ClickTips == 2);
	if (ClickTips == 1)
		ShowScreens();
	else
		ShowSound();
}

// The ways to other screens

/// What a store or the title has no use for is left out, and the others close up.
void SystemPanel::ShowScreens() {
	bool isTitle = LoadPanel::PanelIsActive("StartUIPanel");
	// The order here is the order on the page. At the title on IOS, for example, Achievement,
	// Privacy, Agreement and Mail remain and take places 0 to 3.
	const std::pair<const char *, bool> buttons[] = {
	    {"Achievement", true},
	    {"ResetName", false},
	    {"Leaderboard", false},
	    {"Evaluate", !isTitle && !IsStore({"OPPO", "HUAWEI", "HONOR"})},
	    {"Share", !isTitle && !IsStore({"OPPO", "HUAWEI", "HONOR", "MI"})},
	    {"Privacy", !IsStore({"HUAWEI", "HONOR"})},
	    {"Agreement", !IsStore({"HUAWEI", "HONOR"})},
	    {"Quit", !IsStore({"IOS"})},
	    {"CDK", !isTitle && !IsStore({"IOS"})},
	    {"Mail", true},
	};
	int place = 0;
	for (auto [name, isShown] : buttons) {
		NodeRef button = At("Game")->At(name);
		button->Show(isShown);
		if (!isShown) continue;
		// Two columns, filled row by row; the whole-number division gives the row. Place 0 lies at
		// (-150, 101), place 1 at (150, 101) and place 2 at (-150, 25). Hidden buttons do not
		// advance the place, so no gaps arise.
		button->SetLocalPos({place % 2 == 0 ? -150.f : 150.f, 101.f - 76 * (place / 2)});
		place++;
	}
}

/// A letter may come while they are open.
void SystemPanel::Frame() { At("Game/Mail/RedPoint")->Show(MailSystem::MailBoxSystem::IsShowRedPoint()); }

void SystemPanel::OnClickEvaluate() {
	// A player who has already evaluated gets the reward panel instead of the question.
	LoadPanel::AddPanel(System().IsHaveEvaluate ? "EvaluateRewardPanel" : "EvaluatePanel");
}

void SystemPanel::OnClickCDK() {
	Open<CDKPanel>();
	LoadPanel::ClosePanel(node);
}

void SystemPanel::OnClickMail() {
	Open<MailSystem::MailPanel>();
	LoadPanel::ClosePanel(node);
}

void SystemPanel::OnClickQuitBtn() { MainApp::Me->Back(); }

void SystemPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	FileSaveData::SaveFile();
}

// Sound and music

void SystemPanel::ShowSound() {
	const GameSystem &system = System();
	// Each time the page is filled the list starts folded, whatever state it was left in.
	OpenLanguageList(false);
	At("Music/1/Button/Image")->Show(system.IsOpenMusic);
	At("Music/2/Button/Image")->Show(system.IsOpenSound);
	// Volumes are kept as text in the system data and turned back into numbers here.
	ShowVolume("Music/1", ToFloat(system.MusicVolume));
	ShowVolume("Music/2", ToFloat(system.SoundVolume));
}

void SystemPanel::ShowVolume(const char *part, float value) {
	// Runs while the slider itself is being dragged, since MusicVolumeChange and SoundVolumeChange
	// call it. A setter that raised the changed event would lead straight back into them.
	Find<Slider>(Format("{0}/Slider", part))->SetQuiet(value);
	// Cut off, not rounded: 0.456 shows as 45%.
	SetText(Format("{0}/Num", part), AsText(Truncate(value * 100)) + "%");
}

void SystemPanel::OnClickMusicBtn() {
	// A reference into the system data, so the line below changes the setting itself and not a
	// copy.
	bool &isOpen = System().IsOpenMusic;
	isOpen = !isOpen;
	At("Music/1/Button/Image")->Show(isOpen);
	// The setting is changed even when there is no AudioPanel; only starting or stopping the music
	// is left out then.
	if (!AudioPanel::Me) return;
	if (isOpen)
		AudioPanel::Me->PlayAudioMusic();
	else
		AudioPanel::Me->StopAudioMusic();
}

// Only the flag and its image change here; unlike with music, nothing is started or stopped.
void SystemPanel::OnClickSoundBtn() {
	bool &isOpen = System().IsOpenSound;
	isOpen = !isOpen;
	At("Music/2/Button/Image")->Show(isOpen);
}

void SystemPanel::MusicVolumeChange(float value) {
	// Stored before SetVolume is called, because that call is not handed the new value.
	System().MusicVolume = AsText(value);
	ShowVolume("Music/1", value);
	if (AudioPanel::Me) AudioPanel::Me->SetVolume();
}

void SystemPanel::SoundVolumeChange(float value) {
	System().SoundVolume = AsText(value);
	ShowVolume("Music/2", value);
	if (AudioPanel::Me) AudioPanel::Me->SetVolume();
}

// Language

void SystemPanel::OpenLanguageList(bool open) {
	// The list and its two arrows change together, so exactly one arrow shows: Up while the list
	// is open, Down while it is folded.
	At("Music/LanguageList")->Show(open);
	At("Music/Language/Up")->Show(open);
	At("Music/Language/Down")->Show(!open);
}

void SystemPanel::OnClickLanguageBtn() {
	OpenLanguageList(!At("Music/LanguageList")->Shown());
	// Names and marks are set at every click, so the mark is on the present language even if it
	// has changed since the list was last open.
	for (const NodeRef &item : At("Music/LanguageList/Viewport/Content")->Children()) {
		int language = ToInt(item->name);
		item->Find<Text>("Text")->text = LanguageName(language);
		item->At("Image")->Show(language == System().language);
	}
}
