/*
 * Plays a memory game: stones light up in a random order, and torches must then be dropped on them
 * in that order. Begin resets the board and starts WaitForStart, which shows the order and only
 * afterwards binds the torches to EndDrag. Each drop is checked against orderList at clickIndex,
 * and the round ends in Failed or Finish, which the derived screen supplies.
 */
#include "game/world/riddles/collection/TorchStones.h"

#include "engine/base/Random.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/world/riddles/DragPiece.h"

namespace Puzzle {

static std::vector<int> GetOrderList(int count) {
	std::vector<int> left, order;
	for (int id = 0; id < count; id++) left.push_back(id);
	while (!left.empty()) {
		auto next = left.begin() + Random::Range(0, int(left.size()));
		order.push_back(*next);
		left.erase(next);
	}
	return order;
}

void TorchStones::Begin() {
	clickIndex = 0;
	for (int id = 0; id < Stones; id++) {
		Light(id, false);
		Stone(id)->At("Torch")->Show(false);
	}
	for (NodeRef torch : At("Torches")->Children()) {
		torch->Show(true);
		DragPiece::Bind(torch, {});
	}
	// Tasks of an earlier round end first, or two shows would mix.
	StopAll();
	Run(WaitForStart());
}

Task TorchStones::WaitForStart() {
	orderList = GetOrderList(Stones);
	for (int stone : orderList) {
		co_await Seconds(stone == orderList.front() ? 1 : 0.7);
		Run(BrightCotoutine(stone));
	}
	for (NodeRef torch : At("Torches")->Children())
		DragPiece::Bind(torch, [this, torch](Vec2 place) { EndDrag(torch, place); });
}

Task TorchStones::BrightCotoutine(int stone) {
	Light(stone, true);
	if (!GoesOut()) co_return;
	co_await Seconds(0.5);
	Light(stone, false);
}

const Sprite *TorchStones::Look(int stone, bool isLit) const {
	return LoadSprite::GetPuzzleTorchesRes(isLit ? "1_2" : "1_1");
}

void TorchStones::Light(int stone, bool isLit) { Stone(stone)->Find<Image>("")->sprite = Look(stone, isLit); }

int TorchStones::GetLatelyStone(Vec2 place) const {
	auto distance = [&](int id) { return Distance(place, Vec2(Stone(id)->WorldPos())); };
	int nearest = 0;
	for (int id = 1; id < Stones; id++)
		if (distance(id) < distance(nearest)) nearest = id;
	return nearest;
}

void TorchStones::EndDrag(NodeRef torch, Vec2 place) {
	int stone = GetLatelyStone(place);
	// With torchPlace at (0, 0.5), a drop straight above or below counts from 0.5 under the
	// stone's middle to 1.5 over it.
	if (Distance(place, Vec2(Stone(stone)->WorldPos()) + torchPlace) > 1) return;
	torch->Show(false);
	// The torch is hidden by now, so a wrong one is gone until Begin shows it again.
	if (stone != orderList[size_t(clickIndex)]) return Failed();
	Stone(stone)->At("Torch")->Show(true);
	if (GoesOut()) Light(stone, true);
	if (++clickIndex == Stones) Finish();
}

} // namespace Puzzle
