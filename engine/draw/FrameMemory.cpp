/*
 * Compares the strokes of this frame with those of the last and returns a few rectangles that
 * cover the differences. Changes lines both lists up from their ends, collects the old and new
 * places of what differs, merges them on the way, and keeps the new list for the next call. Keys
 * alone are compared, so a stroke that moves needs another key; Fingerprint mixes such keys.
 */
#include "engine/draw/FrameMemory.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr size_t MostParts = 6;

Rect Around(const Rect &a, const Rect &b) {
	float left = std::min(a.x, b.x), low = std::min(a.y, b.y);
	return {left, low, std::max(a.x + a.w, b.x + b.w) - left, std::max(a.y + a.h, b.y + b.h) - low};
}

float Area(const Rect &part) { return part.w * part.h; }

/// How many pixels more are drawn when both become one.
float Waste(const Rect &a, const Rect &b) { return Area(Around(a, b)) - Area(a) - Area(b); }

/// Together with those beside it, as long as no pixel more is drawn for that.
void Join(std::vector<Rect> &parts, Rect part) {
	// Two boxes of 10 × 10 side by side waste 200 - 100 - 100 = 0 and are joined; with a gap of 5
	// between them it is 50, and they stay apart.
	auto fits = [&part](const Rect &other) { return Waste(part, other) <= 0; };
	for (auto found = parts.begin(); (found = std::ranges::find_if(parts, fits)) != parts.end();) {
		// The part has grown and may now fit others that were passed over, so the search begins
		// anew. Each round takes one out of the list, which ends it.
		part = Around(part, *found);
		parts.erase(found);
	}
	parts.push_back(part);
}

// Needs at least two parts. The later one is erased first, so that the index of the earlier one
// still holds.
void JoinNearest(std::vector<Rect> &parts) {
	size_t first = 0, second = 1;
	for (size_t a = 0; a < parts.size(); a++)
		for (size_t b = a + 1; b < parts.size(); b++)
			if (Waste(parts[a], parts[b]) < Waste(parts[first], parts[second])) first = a, second = b;
	Rect joined = Around(parts[first], parts[second]);
	parts.erase(parts.begin() + std::ptrdiff_t(second));
	parts.erase(parts.begin() + std::ptrdiff_t(first));
	Join(parts, joined);
}

} // namespace

std::vector<Rect> FrameMemory::Changes(std::vector<Stroke> frame, Rect screen) {
	std::vector<Rect> parts;
	auto add = [&](const Stroke &stroke) {
		constexpr float Soft = 2; // edges are smoothed, and places rounded
		float left = std::max(std::floor(stroke.pixels.x - Soft), screen.x),
		      low = std::max(std::floor(stroke.pixels.y - Soft), screen.y);
		float right = std::min(std::ceil(stroke.pixels.x + stroke.pixels.w + Soft), screen.x + screen.w),
		      high = std::min(std::ceil(stroke.pixels.y + stroke.pixels.h + Soft), screen.y + screen.h);
		// Written as a negation, so that a place that is not a number is dropped as well.
		if (!(right > left && high > low)) return;
		Join(parts, {left, low, right - left, high - low});
		if (parts.size() > MostParts) JoinNearest(parts);
	};
	auto differs = [](const Stroke &a, const Stroke &b) { return a.key != b.key; };
	if (!isKnown) {
		parts = {screen};
	} else {
		// What came or went moves the strokes after it; those before and behind are found again from both ends.
		size_t shorter = std::min(last.size(), frame.size()), head = 0, tail = 0;
		// Lists of equal length are compared place by place, without this search.
		bool hasGrown = last.size() != frame.size();
		while (hasGrown && head < shorter && !differs(last[head], frame[head])) head++;
		// The limit keeps a stroke from being counted at both ends. From A B C to A X B C, head is
		// 1 and tail is 2, so X alone is added.
		while (hasGrown && tail < shorter - head &&
		       !differs(last[last.size() - 1 - tail], frame[frame.size() - 1 - tail]))
			tail++;
		for (size_t i = head; i + tail < std::max(last.size(), frame.size()); i++) {
			bool was = i + tail < last.size(), is = i + tail < frame.size();
			if (was && is && !differs(last[i], frame[i])) continue;
			// Where a stroke was must be drawn again too, or its old picture would stay.
			if (was) add(last[i]);
			if (is) add(frame[i]);
		}
	}
	last = std::move(frame);
	isKnown = true;
	return parts;
}

void Fingerprint::Mix(const void *bytes, size_t count) {
	auto *from = static_cast<const unsigned char *>(bytes);
	while (count > 0) {
		// Up to eight bytes at a time; a shorter rest is filled up with zeros. The multiplication
		// makes the order of the words count.
		uint64_t word = 0;
		size_t length = std::min(count, sizeof word);
		std::memcpy(&word, from, length);
		value = (value ^ word) * 0xD6E8FEB86659FD93u;
		value ^= value >> 32;
		from += length;
		count -= length;
	}
}
