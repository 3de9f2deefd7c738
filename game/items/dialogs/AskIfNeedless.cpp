/*
 * Runs the trade at once when the item is of use, else hands it to a question panel; if that does
 * not open, no trade is made.
 */
#include "game/items/dialogs/AskIfNeedless.h"

#include "game/app/Words.h"
#include "game/items/ItemLimits.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"

void AskIfNeedless(int type, int id, std::function<void()> trade) {
	constexpr int TakeItAllTheSame = 21000;
	if (!ItemLimits::IsNeedless(type, id)) return trade();
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Word(ItemLimits::NeedsNoDraught) + "\n" + Word(TakeItAllTheSame), trade);
}
