/*
 * Shows the words of the couplet, faint until they are pasted, and pastes one when it is tapped.
 * Created sets up texts and handlers once, while Init redraws opacity and red points from
 * SpringFestivalData. Init runs at the end of Created, after a successful paste and whenever
 * Uncovered::screens fires.
 */
#include "game/modes/festivals/newyear/CoupletPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/items/BackpackModule.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/world/clock/UpdateChains.h"

using SpringFestival::CoupletPanel;
COMPONENT_NAME(CoupletPanel)
SCREEN(CoupletPanel, .taps = Screen::Guided)

namespace {
enum { HowItWorks = 821, CoupletTitle = 3038, About, NotFoundYet = 16260 };
constexpr float Missing = 0.65f; ///< opacity
constexpr float Letters = 23;    ///< the size at which the longest English word fits
std::string PathOf(int word) { return Format("Word/{0}", word); }
} // namespace

void CoupletPanel::Created() {
	SetText("Title", ::Word(CoupletTitle));
	SetText("Time", ::Word(Words::UntilJune));
	SetText("Help/Text", ::Word(HowItWorks));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Help", [] {
		if (auto help = Open<LongHintPanel>()) help->Init(::Word(CoupletTitle), ::Word(About));
	});
	Uncovered::screens->Add(*this, [this] { Init(); });
	UpdateChains::dateChanged->Add(*this, [this] {
		if (!SpringFestivalData::IsOpen()) FestivalModule::CloseOver(node);
	});
	// Words count from 1, because 0 in the list of pasted words marks a finished couplet.
	for (int word = 1; word <= SpringFestivalData::WordCount; word++) {
		auto text = Find<Text>(PathOf(word) + "/Text");
		// In UTF-8 a first byte below 0x80 is an ASCII character, so English words get this size
		// and Chinese ones keep theirs.
		if (!text->text.empty() && uint8_t(text->text[0]) < 0x80) text->size = Letters;
		OnClick(PathOf(word), [this, word] {
			// Paste also returns false for a word that is already pasted, and without this line
			// the player would be told NotFoundYet.
			if (SpringFestivalData::Instance->IsPasted(word)) return;
			if (!SpringFestivalData::Instance->Paste(word)) return Toast(NotFoundYet);
			Init();
			if (HomeFunctionPanel::Me) HomeFunctionPanel::Me->ResetBillboardSkill();
		});
	}
	Init();
}

void CoupletPanel::Init() {
	for (int word = 1; word <= SpringFestivalData::WordCount; word++) {
		bool isPasted = SpringFestivalData::Instance->IsPasted(word);
		Find<Text>(PathOf(word) + "/Text")->color.a = isPasted ? 1 : Missing;
		At(PathOf(word) + "/RedPoint")
		    ->Show(!isPasted && BackpackModule::GetPropNum(SpringFestivalData::WordItem(word)) > 0);
	}
}
