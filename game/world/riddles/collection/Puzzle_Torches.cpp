#include "game/world/riddles/collection/Puzzle_Torches.h"

#include "engine/base/Random.h"
#include "game/app/media/LoadSprite.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/world/riddles/DragPiece.h"

namespace Puzzle {

COMPONENT_NAME(Puzzle_Torches)

namespace {

enum : int { Leave = 734, Start = 2158, TryAgain = 2664, Success, Failure, SoClose = 2668, HowToPlay = 2994 };

std::vector<int> GetOrderList(int count) {
	std::vector<int> left, order;
	for (int id = 0; id < count; id++) left.push_back(id);
	while (!left.empty()) {
		auto next = left.begin() + Random::Range(0, int(left.size()));
		order.push_back(*next);
		left.erase(next);
	}
	return order;
}

} // namespace

void Puzzle_Torches::Created() {
	for (auto [path, text] : {std::pair<const char *, int>{"Start/Title", Words::Note},
	                          {"Start/Desc", HowToPlay},
	                          {"Start/True/Text", Start},
	                          {"Fail/Title", Words::Note},
	                          {"Fail/Desc", SoClose},
	                          {"Fail/True/Text", TryAgain},
	                          {"Fail/False/Text", Leave}})
		SetText(path, Word(text));
	for (const char *button : {"Start/True", "Fail/True"}) OnClick(button, &Puzzle_Torches::Begin);
	for (const char *button : {"Ret", "Start/Ret", "Fail/False"})
		OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}

void Puzzle_Torches::Begin() {
	clickIndex = 0;
	for (const char *view : {"Start", "Fail"}) At(view)->Show(false);
	for (int id = 0; id < Stones; id++) {
		Light(id, false);
		Stone(id)->At("Torch")->Show(false);
	}
	for (NodeRef torch : At("Torches")->Children()) {
		torch->Show(true);
		DragPiece::Bind(torch, {});
	}
	Run(WaitForStart());
}

Task Puzzle_Torches::WaitForStart() {
	orderList = GetOrderList(Stones);
	for (int stone : orderList) {
		co_await Seconds(stone == orderList.front() ? 1 : 0.7);
		Light(stone, true);
	}
	for (NodeRef torch : At("Torches")->Children())
		DragPiece::Bind(torch, [this, torch](Vec2 place) { EndDrag(torch, place); });
}

void Puzzle_Torches::Light(int stone, bool isLit) {
	Stone(stone)->Find<Image>("")->sprite = LoadSprite::GetPuzzleTorchesRes(isLit ? "1_2" : "1_1");
}

int Puzzle_Torches::GetLatelyStone(Vec2 place) const {
	auto distance = [&](int id) { return Distance(place, Vec2(Stone(id)->WorldPos())); };
	int nearest = 0;
	for (int id = 1; id < Stones; id++)
		if (distance(id) < distance(nearest)) nearest = id;
	return nearest;
}

void Puzzle_Torches::EndDrag(NodeRef torch, Vec2 place) {
	constexpr Vec2 Above{0, 1};
	int stone = GetLatelyStone(place);
	if (Distance(place, Vec2(Stone(stone)->WorldPos()) + Above) > 1) return;
	torch->Show(false);
	if (stone != orderList[clickIndex]) {
		At("Fail")->Show(true);
		return Toast(Failure);
	}
	Stone(stone)->At("Torch")->Show(true);
	if (++clickIndex == Stones) Finish();
}

void Puzzle_Torches::Finish() {
	Toast(Success);
	if (finishCallback) finishCallback();
	LoadPanel::ClosePanel(node);
	TalkingDataMoudle::GameMonitorByKeyValuePair("上门伙伴", "喂食完成", "*");
}

} // namespace Puzzle
