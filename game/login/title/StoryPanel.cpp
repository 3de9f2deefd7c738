#include "game/login/title/StoryPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/save/FileSaveData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/world/entry/EnterGameModule.h"
#include "tables/game_start_story.h"

#include <algorithm>

COMPONENT_NAME(StoryPanel)

static bool IsChinese() { return System().language < 2; }

/// The signpost of the last page has writing on it.
static std::string PictureName(int picture) {
	constexpr int Signpost = 6, Traditional = 1;
	return Format("Story{0}", picture) + (picture == Signpost && System().language == Traditional ? "_1" : "");
}

void StoryPanel::Created() {
	OnClick("Next", &StoryPanel::OnClickNext);
	OnClick("Pass", &StoryPanel::OnClickPass);
	OnClick("BG", &StoryPanel::OnClickBG);
	SetText("Next/Text", Word(614));
	SetText("Pass/Text", Word(Words::Skip));
	constexpr float Edge = 32;
	float &width = At("1/Text")->Parent()->size.x;
	width = std::min(width, Canvas::Size().x - 2 * Edge);
	ShowPage();
}

void StoryPanel::ShowPage() {
	const auto *page = CSV::game_start_story::Get(PageID);
	StoryDescArray = page ? ToCodes(Replace(DescFormat::GetDesc(page->desc()), "<br/>", "|")) : U"";
	arrayindex = 0;
	StoryDesc.clear();
	ShowText();
	if (page) node->Find<Image>("")->sprite = LoadSprite::GetStoryBG(PictureName(page->picture()));

	bool isKnown = System().IsCanPassStory;
	At("Pass")->Show(isKnown);
	At("Gap")->Show(isKnown); // alone, "Next" stands in the middle
	if (!isKnown) At("Next")->Show(false);
	Run(Write());
}

Task StoryPanel::Write() {
	while (true) {
		co_await Seconds(0.1);
		if (arrayindex >= StoryDescArray.size()) break;
		if (AudioPanel::Me) AudioPanel::Me->SetOtherSound(PageID == 4 ? "Knock" : "type");
		AddStep();
		ShowText();
	}
	if (AudioPanel::Me) AudioPanel::Me->StopOtherSound();
	At("Next")->Show(true);
}

void StoryPanel::AddStep() {
	auto run = [&](char32_t code) {
		size_t begin = arrayindex;
		while (arrayindex < StoryDescArray.size() && StoryDescArray[arrayindex] == code) arrayindex++;
		return arrayindex - begin;
	};
	// Lines of Chinese break anywhere but at blanks; other languages break nowhere else.
	const char *blank = IsChinese() ? "\u00A0" : " ";
	if (StoryDescArray[arrayindex] == U' ')
		for (size_t left = run(U' '); left > 0; left--) StoryDesc += blank;
	else if (StoryDescArray[arrayindex] == U'|')
		StoryDesc += "<size=10>" + std::string(run(U'|'), '\n') + "</size>";
	if (arrayindex < StoryDescArray.size()) StoryDesc += FromCodes({&StoryDescArray[arrayindex++], 1});
}

/// Where lines break between words, the rest already takes its place, so that no word jumps while it is written.
void StoryPanel::ShowText() {
	std::string rest = IsChinese() ? "" : FromCodes(std::u32string_view(StoryDescArray).substr(arrayindex));
	SetText("1/Text", StoryDesc + (rest.empty() ? "" : "<color=#FFFFFF00>" + rest + "</color>"));
}

void StoryPanel::OnClickBG() {
	while (arrayindex < StoryDescArray.size()) AddStep();
	ShowText();
	StopAll();
	Run(Write());
}

void StoryPanel::OnClickNext() {
	if (PageID < Pages) {
		StopAll();
		PageID++;
		ShowPage();
		return;
	}
	System().IsCanPassStory = true;
	Finish();
}

void StoryPanel::Finish() {
	FileSaveData &device = *FileSaveData::Me;
	EnterGameModule::CreateGame();
	if (AudioPanel::Me) AudioPanel::Me->StopOtherSound();
	FileSaveData::DeleteFile(device.ReadSaveID);
	device.FileList[device.ReadSaveID] = FileSaveData::Label();
	device.GSystem.LoginCallBack.IsNowGame = false; // this game belongs to who is logged in now
	MainApp::Me->Run(SaveNewGame());
	LoadPanel::ClosePanel(node);
	TalkingDataMoudle::GameEventMonitorNullPara("开场剧情结束进入游戏");
}

/// At once, so that the slot is never without a save for longer than it takes.
Task StoryPanel::SaveNewGame() {
	co_await Until([] { return MainApp::Me->IsCanStart; });
	MainApp::Me->SaveFile(false);
}
