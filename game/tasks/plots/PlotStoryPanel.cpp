/*
 * Types a text stroke by stroke, with a sound for each, and then waits for a tap. Strokes cuts the
 * text up beforehand, Typing adds the pieces one by one, and IsShowEnd keeps OnClickBG from doing
 * anything until the last one is there. The closing tap records that the story was shown and opens
 * the announcement.
 */
#include "game/tasks/plots/PlotStoryPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/world/mainscreen/FunctionpenHintPanel.h"

COMPONENT_NAME(PlotStoryPanel)

static constexpr int CityStory = 2145; // a text
static constexpr int ScienceCityFunction = 6;
static constexpr float FirstPause = 1.5f, StrokeTime = 0.05f; // seconds

static bool IsBreak(char letter) { return letter == '\n' || letter == '|'; }

/// Blanks do not break the line, so that no word jumps to the next one while it is being typed.
std::vector<std::string> PlotStoryPanel::Strokes(std::string_view story) {
	std::vector<std::string> strokes;
	// "a b|c" becomes three strokes: "a", a blank with "b", and a small line break with "c". The
	// size tag stays whole within one stroke, so it is never shown half typed. Blanks or breaks at
	// the very end make a stroke without a character.
	for (size_t at = 0; at < story.size();) {
		std::string &stroke = strokes.emplace_back();
		for (; at < story.size() && story[at] == ' '; at++) stroke += ' ';
		std::string breaks;
		for (; at < story.size() && IsBreak(story[at]); at++) breaks += '\n';
		if (!breaks.empty()) stroke += "<size=10>" + breaks + "</size>";
		if (at < story.size()) {
			size_t size = CharacterSize(story, at);
			stroke += story.substr(at, size);
			at += size;
		}
		stroke = Replace(stroke, " ", "\u00A0");
	}
	return strokes;
}

void PlotStoryPanel::Created() { OnClick("", &PlotStoryPanel::OnClickBG); }

void PlotStoryPanel::Init() {
	At("Story")->Show(false);
	Run(Typing());
}

Task PlotStoryPanel::Typing() {
	co_await Seconds(FirstPause);
	At("Story")->Show(true);
	std::string typed;
	// A text of 100 strokes takes about 6.5 seconds, the first pause included.
	for (const std::string &stroke : Strokes(Word(CityStory))) {
		co_await Seconds(StrokeTime);
		if (AudioPanel::Me) AudioPanel::Me->SetOtherSound("type");
		SetText("Story/Text", typed += stroke);
	}
	if (AudioPanel::Me) AudioPanel::Me->StopOtherSound();
	IsShowEnd = true;
	At("Hint")->Show(true);
}

void PlotStoryPanel::OnClickBG() {
	if (!IsShowEnd) return;
	LoadPanel::ClosePanel(node);
	GameInfoData::Me->technologySystem->IsShowPlotStory = true;
	if (auto announcement = Open<FunctionpenHintPanel>()) announcement->Init({ScienceCityFunction});
}
