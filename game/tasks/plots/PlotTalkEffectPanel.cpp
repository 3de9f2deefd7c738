/*
 * Offers four topics and opens the story that answers the one tapped. Whether a topic was heard is
 * read from the list that PlotSequel fills when such a story ends, so this panel records nothing
 * itself.
 */
#include "game/tasks/plots/PlotTalkEffectPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/plots/HintPlotPanel.h"

COMPONENT_NAME(PlotTalkEffectPanel)

namespace {

enum { WhatToAsk = 2116, FirstQuestion = 2117 };
// Topics 0 to 3 have the stories 105 to 108, and their questions are the texts 2117 to 2120. Both
// rows of numbers must stay without gaps.
constexpr int Topics = 4, FirstAnswer = 105; ///< a story for each, from that one on
constexpr Color Grey = Color::Hex(0x949494);

std::string TopicPath(int topic) { return Format("TalkBG/{0}", topic); }

bool IsHeard(int topic) {
	return Util::ArrayContain(GameInfoData::Me->technologySystem->LookTalkPlotList, FirstAnswer + topic);
}

} // namespace

void PlotTalkEffectPanel::Created() {
	for (int topic = 0; topic < Topics; topic++) OnClick(TopicPath(topic), [this, topic] { OnClickBtn(topic); });
}

void PlotTalkEffectPanel::Init() {
	SetText("TalkBG/Desc", Word(WhatToAsk));
	for (int topic = 0; topic < Topics; topic++) {
		SetText(TopicPath(topic) + "/Text", Word(FirstQuestion + topic));
		if (IsHeard(topic)) Find<Image>(TopicPath(topic))->color = Grey;
	}
}

void PlotTalkEffectPanel::OnClickBtn(int topic) {
	// A grey topic can still be tapped, so it is turned away here.
	if (IsHeard(topic)) return;
	if (auto story = Open<HintPlotPanel>()) story->Init(FirstAnswer + topic, 0, HintPlotType::科技迷城对话剧情);
	LoadPanel::ClosePanel(node);
}
