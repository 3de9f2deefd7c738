/*
 * Draws a disc of weighted sectors and moves pointers over it until each rests in a given sector.
 * Build sets the sector limits that SectorAt, RunOut and Hidden rely on, so it comes first. Push
 * then gives the speeds, Turn or RunOut moves the pointers frame by frame, and RunOut brakes them
 * until IsStill holds.
 */
#include "game/shop/cards/PrizeWheel.h"

#include "engine/base/Texts.h"
#include "engine/base/Whim.h"
#include "engine/ui/Image.h"
#include "game/shop/offers/selling/ItemCells.h"

#include <cmath>
#include <numbers>
#include <numeric>

COMPONENT_NAME(PrizeWheel)

namespace {

constexpr float Top = 90, Radius = 170;
constexpr float Cruising = 150, CanStopBelow = 300; ///< degrees a second

// Brings an angle into the range from 0 to 360: -30 becomes 330.
float Wrapped(float angle) { return angle - 360 * std::floor(angle / 360); }

} // namespace

std::vector<NodeRef> PrizeWheel::Build(const std::vector<int> &weights, int golden) {
	for (const char *pattern : {"Sectors/Sector", "Borders/Border", "Prizes/Prize"}) ItemCells::Clear(At(pattern));
	ends.clear();
	places.clear();
	float total = float(std::max(1, std::accumulate(weights.begin(), weights.end(), 0))), passed = 0;
	// Half of the first sector lies before the top: weights 1, 1, 2 give begin 135 and ends 90,
	// 180, 360.
	begin = Top + (weights.empty() ? 0 : float(weights[0]) / total * 180);
	for (int i = 0; i < int(weights.size()); i++) {
		float width = float(weights[i]) / total * 360, from = begin - passed;
		NodeRef sector = ItemCells::Add(At("Sectors/Sector"), AsText(i));
		sector->angles.z = from - Top;
		sector->Get<Image>()->fill = {Fill::Way::Round, width / 360, 2};
		sector->Get<Image>()->color = Color::Hex(i == golden ? 0xF7CB5A : i % 2 ? 0xFFF3D2 : 0xEBD6A4);
		if (weights.size() > 1) ItemCells::Add(At("Borders/Border"), AsText(i))->angles.z = from;

		float middle = (from - width / 2) * std::numbers::pi_v<float> / 180;
		places.push_back(ItemCells::Add(At("Prizes/Prize"), AsText(i)));
		places.back()->offset = {Radius * std::cos(middle), Radius * std::sin(middle)};
		ends.push_back(passed += width);
	}
	At("Pointers")->Show(weights.size() > 1);
	for (int i = hands; i < int(pointers.size()); i++) At("Pointers")->Child(i)->Show(false);
	return places;
}

int PrizeWheel::SectorAt(float angle) const {
	// The way clockwise from `begin`: with begin 135, angle 0 is 135 along, so in the second of
	// sectors that end at 90, 180 and 360.
	float along = Wrapped(begin - angle), from = 0;
	for (int i = 0; i < int(ends.size()); from = ends[i++])
		if (along > from && along < ends[i]) return i;
	return -1;
}

void PrizeWheel::Push() {
	// Pointers not in use keep speed 0, as IsStill asks all three.
	for (int i = 0; i < hands; i++) pointers[i].speed = float(600 + 200 * i);
}

void PrizeWheel::Turn(int index, float seconds) {
	Pointer &pointer = pointers[index];
	pointer.angle = Wrapped(pointer.angle - pointer.speed * seconds);
	At("Pointers")->Child(index)->angles.z = pointer.angle;
}

void PrizeWheel::RunOut(const std::vector<int> &sectors, float seconds) {
	goals = sectors;
	for (int i = 0; i < hands; i++) {
		Pointer &pointer = pointers[i];
		auto isBraking = [&] { return pointer.speed < CanStopBelow && SectorAt(pointer.angle) == sectors[i]; };
		// One that slipped out of its sector would have to creep all the way round.
		if (isBraking() && SectorAt(pointer.angle - pointer.speed * seconds) != sectors[i]) pointer.speed = 0;
		Turn(i, seconds);
		// Above cruising speed a pointer slows gently wherever it is; after that it circles until
		// its own sector comes. Later pointers start faster and slow more, by factors 1, 1.4 and
		// 1.8.
		if (pointer.speed > Cruising)
			pointer.speed -= seconds * (float(i) * 0.4f + 1) * float(Whim::Range(80, 120));
		if (isBraking()) pointer.speed = std::max(0.0f, pointer.speed - seconds * float(Whim::Range(1000, 3000)));
	}
	for (int i = 0; i < int(places.size()); i++)
		places[i]->At("Light")->Show(std::any_of(pointers.begin(), pointers.begin() + hands,
		                                         [&](const Pointer &pointer) { return SectorAt(pointer.angle) == i; }));
}

bool PrizeWheel::IsStill() const {
	return std::ranges::all_of(pointers, [](const Pointer &pointer) { return pointer.speed <= 0; });
}

/// Whoever comes back finds the pointers where they would have stopped.
void PrizeWheel::Hidden() {
	for (int i = 0; i < hands && !goals.empty(); i++) {
		int goal = goals[i];
		if (pointers[i].speed <= 0 || goal < 0 || goal >= int(ends.size())) continue;
		// The middle of the goal sector: goal 2 with begin 135 and ends 90, 180, 360 lies 270
		// along, so at 225 degrees.
		pointers[i] = {Wrapped(begin - ((goal ? ends[goal - 1] : 0) + ends[goal]) / 2), 0};
		Turn(i, 0);
	}
	// Emptied as it is handed over, so that leaving again does not tell it twice.
	if (untold) OnMain(std::exchange(untold, {}));
}
