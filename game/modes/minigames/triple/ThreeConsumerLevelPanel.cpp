/*
 * Lists the levels that have a first drop as rows of buttons; a tap opens the game with that level
 * and closes the list.
 */
#include "game/modes/minigames/triple/ThreeConsumerLevelPanel.h"

#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/minigames/ThreeConsumerGamePanel.h"
#include "tables/remove_stack_def.h"

namespace ThreeConsumerGames {

COMPONENT_NAME(ThreeConsumerLevelPanel)

void ThreeConsumerLevelPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	for (auto &level : CSV::remove_stack_def::ms_table) {
		if (level.first_drop() == 0) continue; // it belongs to somebody who gives rewards of his own
		NodeRef row = Util::CloneObj(At("LevelItem"), At("Scroll View/Viewport/Content"));
		row->name = AsText(level.id());
		row->Find<Text>("Text")->text = DescFormat::GetDesc(level.name());
		row->Find<Button>("")->click.Add([this, id = level.id()] {
			// The list closes even if the game did not open. Closing comes last, as the handler
			// still needs this panel until then.
			if (auto game = Open<ThreeConsumerGamePanel>()) game->Init(id, IntoType::三消入口);
			LoadPanel::ClosePanel(node);
		});
	}
}

} // namespace ThreeConsumerGames
