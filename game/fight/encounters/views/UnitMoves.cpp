/*
 * Moves, fades and blinks unit pictures in coroutines that advance frame by frame, and clones a
 * text template for floating words. Glide and Fade scale each advance by Step, which is 0 while
 * the world stands, so they hold their place and go on later. ThereAndBack and Blink await these
 * two in turn.
 */
#include "game/fight/encounters/views/UnitMoves.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/Screen.h"

#include <algorithm>

namespace UnitMoves {

float Step(const NodeRef &picture) { return Screen::WorldStands(picture) ? 0 : Clock::Step(); }

Task Glide(NodeRef picture, Vec2 to, float speed) {
	for (Vec2 place = picture->LocalPos();;) {
		co_await Until([&] { return Step(picture) > 0; });
		place = MoveTowards(place, to, speed * Step(picture));
		picture->SetLocalPos(place);
		if (place == to) co_return;
	}
}

Task ThereAndBack(NodeRef picture, Vec2 way, float speed) {
	Vec2 start = picture->LocalPos();
	co_await Glide(picture, start + way, speed);
	co_await Glide(picture, start, speed);
}

Task Fade(NodeRef picture, float to, float speed) {
	for (Ref<Image> image = picture->Get<Image>(); image->color.a != to;) {
		co_await NextFrame();
		image->color.a = MoveTowards(image->color.a, to, speed * Step(picture));
	}
}

Task Blink(NodeRef picture, int times, float speed) {
	for (; times > 0; times--) {
		co_await Fade(picture, 1, speed);
		co_await Fade(picture, 0, speed);
	}
	picture->Get<Image>()->color.a = 1;
}

void FloatText(NodeRef picture, const std::string &text, Vec2 place) {
	constexpr float Margin = 16;
	NodeRef scene = picture->Parent(), copy = scene->At("Damage")->Clone(picture);
	auto words = copy->Find<Text>("");
	words->text = text;
	float side = picture->scale.x < 0 ? -1 : 1, middle = picture->LocalPos().x;
	// The sum is done in the scene's coordinates and turned back by side: with room 200, middle
	// 180, side 1 and place.x 50 the words would stand at 230, so place.x becomes 20.
	if (float room = scene->Size().x / 2 - words->PreferredWidth() / 2 - Margin; room > 0)
		place.x = side * (std::clamp(middle + side * place.x, -room, room) - middle);
	copy->SetLocalPos(place);
	// A mirrored picture would mirror the words too; the same sign again makes them readable.
	copy->scale = {side, 1, 1};
	copy->Show(true);
}

} // namespace UnitMoves
