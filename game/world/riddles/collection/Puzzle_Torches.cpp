/*
 * Wraps the stone game of TorchStones in a dialog with a start view and a fail view. The confirm
 * button of either view hides both and calls Begin, so a player who failed gets a newly drawn
 * order. The base class reports the end of a round through Failed, which offers another try, or
 * Finish, which closes the panel.
 */
#include "game/world/riddles/collection/Puzzle_Torches.h"

#include "game/app/Words.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"

namespace Puzzle {

COMPONENT_NAME(Puzzle_Torches)

enum : int { Leave = 734, TryAgain = 2664, SoClose = 2668, HowToPlay = 2994 };

void Puzzle_Torches::Created() {
	for (auto [path, text] : {std::pair<const char *, int>{"Start/Title", Words::Note},
	                          {"Start/Desc", HowToPlay},
	                          {"Start/True/Text", Words::Start},
	                          {"Fail/Title", Words::Note},
	                          {"Fail/Desc", SoClose},
	                          {"Fail/True/Text", TryAgain},
	                          {"Fail/False/Text", Leave}})
		SetText(path, Word(text));
	for (const char *button : {"Start/True", "Fail/True"}) OnClick(button, &Puzzle_Torches::OnClickStart);
	for (const char *button : {"Ret", "Start/Ret", "Fail/False"})
		OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}

void Puzzle_Torches::OnClickStart() {
	for (const char *view : {"Start", "Fail"}) At(view)->Show(false);
	Begin();
}

void Puzzle_Torches::Failed() {
	At("Fail")->Show(true);
	Toast(Words::Failure);
}

void Puzzle_Torches::Finish() {
	Toast(Words::Success);
	// The callback is optional, and it runs while the panel is still open.
	if (finishCallback) finishCallback();
	LoadPanel::ClosePanel(node);
	TalkingDataMoudle::GameMonitorByKeyValuePair("上门伙伴", "喂食完成", "*");
}

} // namespace Puzzle
