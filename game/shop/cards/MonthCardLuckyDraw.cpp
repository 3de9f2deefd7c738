/*
 * Builds a wheel with empty places, pushes it, and slows its pointers frame by frame until they
 * stop. FirstFrame must come first, since Frame uses the wheel it finds.
 */
#include "game/shop/cards/MonthCardLuckyDraw.h"

#include "engine/base/Whim.h"
#include "engine/ui/Input.h"
#include "game/shop/cards/PrizeWheel.h"

COMPONENT_NAME(MonthCardLuckyDraw)

void MonthCardLuckyDraw::FirstFrame() {
	wheel = Find<PrizeWheel>("Wheel");
	for (NodeRef place : wheel->Build({1000, 2000, 3000, 4000, 5000, 6000, 7000}, 0)) place->At("Item")->Show(false);
	wheel->Push();
}

void MonthCardLuckyDraw::Frame() {
	static constexpr std::pair<float, float> Stops[] = {{40, 90}, {100, 150}, {250, 300}};
	constexpr float Cruising = 50, CanStopBelow = 300, Pushed = 1000;
	float seconds = float(Clock::Step());
	// Stops has three entries, so the wheel may have at most three pointers.
	for (int i = 0; i < int(wheel->pointers.size()); i++) {
		auto &[angle, speed] = wheel->pointers[i];
		if (Input::KeyDown(KeyCode::B)) speed = Pushed;
		wheel->Turn(i, seconds);
		// Later pointers slow faster: the third by 1.8 times the drawn rate. Below Cruising this
		// braking ends, and a pointer turns on until it reaches its stretch of angles.
		if (speed > Cruising) speed -= seconds * (float(i) * 0.4f + 1) * float(Whim::Range(30, 50));
		if (speed < CanStopBelow && angle > Stops[i].first && angle < Stops[i].second)
			speed = std::max(0.0f, speed - seconds * float(Whim::Range(1000, 5000)));
	}
}
