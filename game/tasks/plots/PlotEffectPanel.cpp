/*
 * Fades a black image and its text in and out in one coroutine, then opens the science city and
 * closes itself. Init only supplies the text, so the city follows whatever the type is.
 */
#include "game/tasks/plots/PlotEffectPanel.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/modes/handymen/ScienceCityPanel.h"

COMPONENT_NAME(PlotEffectPanel)

static constexpr int ShadowOfACity = 2115; // a text
static constexpr float Faintest = 0.1f;
static constexpr float Speed = 2;     ///< of the alpha, in a second
static constexpr float BlackTime = 1; ///< seconds

void PlotEffectPanel::Created() { Run(Fade()); }

void PlotEffectPanel::Init(HintPlotType type) {
	if (type == HintPlotType::科技迷城开场剧情一段) SetText("Text", Word(ShadowOfACity));
}

void PlotEffectPanel::SetAlpha(float alpha) {
	node->Get<Image>()->color = {0, 0, 0, alpha};
	Find<Text>("Text")->color.a = alpha;
}

Task PlotEffectPanel::Fade() {
	// From 0.1 at 2 a second, black is reached in about 0.45 seconds; with the pause and the way
	// back it takes about 1.9.
	for (float alpha = Faintest; alpha < 1; alpha += Speed * Clock::Step()) {
		SetAlpha(alpha);
		co_await NextFrame();
	}
	SetAlpha(1);
	co_await Seconds(BlackTime);
	for (float alpha = 1; alpha >= Faintest; alpha -= Speed * Clock::Step()) {
		SetAlpha(alpha);
		co_await NextFrame();
	}
	Open<ScienceCityPanel>();
	LoadPanel::ClosePanel(node);
}
