/*
 * Draws a match and passes taps on cards and tools to its owner through two callbacks, without
 * changing the match itself. Show keeps the match and builds the whole view; later calls refresh
 * parts of it. The tool counts and the help read the kept match, so Show has to come first, and
 * `tapped` has to be set by then because Show hands it to the card views.
 */
#include "game/modes/minigames/versus/MatchTable.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/minigames/ToolHelp.h"
#include "tables/remove_stack_def.h"

namespace ThreeConsumerGames {

COMPONENT_NAME(MatchTable)

enum : int { Name = 8202, Score = 8203 };

void MatchTable::Created() {
	views = CardViews(At("CardItem"));
	OnClick("Self/Slot/Help", &MatchTable::InitPropIntroductUI);
	OnClick("System/System", [this] { At("System/Function")->Show(!At("System/Function")->Shown()); });
}

void MatchTable::Show(std::shared_ptr<ThreeConsumerOnline> shown) {
	match = std::move(shown);
	auto *level = CSV::remove_stack_def::Get(match->level);
	float scale = level ? level->camera() : 1;
	for (const char *place : {"Cards", "Self/MoveOutCards"}) At(place)->scale = {scale, scale, 1};
	views.InitCardPile(At("Cards"), match->PileOfCards, tapped);
	Util::RemoveChildren(At("Self/MoveOutCards"));
	// Places without a player in the new match get no InitSlot call, so cards from an earlier
	// match would stay there.
	for (NodeRef other : At("OtherUser")->Children()) Util::RemoveChildren(other->At("MoveOutCards"));
	for (auto &user : match->users) InitSlot(*user);
	InitFunctionBtn();
}

/// Only as many opponents are shown as the layout has room for.
void MatchTable::InitSlot(const ThreeConsumerUser &user) {
	// Opponent 2 goes to the child named "2" of OtherUser; without such a child the player is
	// skipped.
	NodeRef place = user.isSelf ? At("Self") : At("OtherUser")->Child(AsText(user.number));
	if (!place) return;
	place->Find<Text>("Slot/Info/Name")->text = Word(Name) + user.nickName;
	place->Find<Text>("Slot/Info/Score")->text = Word(Score) + AsText(user.score);
	views.InitSlot(place->At("Slot/Scroll View/Viewport/Content"), user.cardList);
	// Opponents' moved-out cards get an empty tap, as IsCanPickUp refuses them anyway.
	views.InitMoveOutCard(place->At("MoveOutCards"), user.moveOutCard, user.isSelf ? tapped : CardViews::Tap());
}

void MatchTable::UpdateCardPile() {
	// Goes through the whole table, so card views in slots are refreshed along with those on the
	// board.
	for (auto &view : node->All<CardShow>()) view->UpdateShow();
}

void MatchTable::InitFunctionBtn() {
	for (int tool = 1; tool <= 3; tool++) {
		NodeRef button = At("FunctionBtn")->At(AsText(tool));
		button->Find<Image>("Icon")->sprite = LoadSprite::GetThreeConsumerFunctionBtn(tool);
		// `tool` is captured by value, as the loop variable is gone when the click comes.
		button->Find<Button>("")->click.Set([this, tool] { pressed(tool); });
	}
	SetFunctionBtnNum();
}

void MatchTable::SetFunctionBtnNum() {
	for (int tool = 1; tool <= 3; tool++)
		At("FunctionBtn")->At(AsText(tool))->Find<Text>("Num/Text")->text = AsText(match->self->GetFunctionTimes(tool));
}

void MatchTable::InitPropIntroductUI() {
	std::vector<int> tools;
	for (auto [tool, left] : match->self->propDic) tools.push_back(tool);
	Find<ToolHelp>("PropIntroduceUI")->Show(tools);
}

} // namespace ThreeConsumerGames
