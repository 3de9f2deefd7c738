/*
 * Opens the question again on a later frame whenever it has gone without an answer. A flag shared
 * by both callbacks, the waiting loop and the back key's handler tells an answer from a dialog
 * that was merely taken away.
 */
#include "game/ui/dialogs/AskUntilAnswered.h"

#include "game/app/Words.h"
#include "game/ui/WayOut.h"
#include "game/ui/dialogs/SmallHintPanel.h"

#include <memory>

Task AskUntilAnswered(std::string text, int yes, int no, std::function<void()> onYes, std::function<void()> onNo,
                      bool noGivesUp) {
	auto isAnswered = std::make_shared<bool>(false);
	auto then = [isAnswered](std::function<void()> action) {
		// The flag is set before the action runs, so whatever the action does to the dialog
		// already counts as after the answer.
		return [isAnswered, action = std::move(action)] {
			*isAnswered = true;
			action();
		};
	};
	for (;; co_await NextFrame()) {
		if (auto question = Open<SmallHintPanel>()) {
			question->Init_3(Word(Words::Note), text, Word(yes), Word(no), then(onYes), then(onNo), Align::MiddleCenter,
			                 true);
			question->node->At("Ret")->Show(false);
			// True tells the back key that it has dealt with something, so it goes no further
			// while the question is open.
			if (noGivesUp) question->node->Add<OpenPart>()->close = [isAnswered] { return !*isAnswered; };
		}
		co_await Until([isAnswered] { return *isAnswered || !SmallHintPanel::Me; });
		if (*isAnswered) co_return;
	}
}
