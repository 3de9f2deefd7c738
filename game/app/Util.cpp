/*
 * Gathers stateless helpers for geometry, dates, texts and nodes, besides the way out to the host
 * program. Only GetSystemInfo keeps something between calls: the device description from its first
 * use.
 */
#include "game/app/Util.h"

#include "engine/Device.h"
#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/host/Host.h"

#include <cmath>

static constexpr float Radians = 0.017453292f;
/// Points nearer than this have no direction between them.
static constexpr float Nearest = 0.00001f;

Vec3 Util::GetRoundPoint(Vec3 Center, float Radius, float Angle) {
	return {Center.x + std::cos(Angle * Radians) * Radius, Center.y + std::sin(Angle * Radians) * Radius};
}

// The percent is a fraction: 0.25 between (0, 0) and (10, 0) gives (2.5, 0). Values above 1 go
// past the end.
Vec3 Util::GetBetweenPointByPercent(Vec3 start, Vec3 end, float percent) {
	return GetBetweenPointByDistance(start, end, Distance(start, end) * percent);
}

Vec3 Util::GetBetweenPointByDistance(Vec3 start, Vec3 end, float distance) {
	float length = Distance(start, end);
	// Points that nearly coincide return the start, which avoids a division by zero.
	return length <= Nearest ? start : start + (end - start) / length * distance;
}

float Util::GetAngle(Vec3 startPos, Vec3 endPos) {
	Vec3 way = endPos - startPos;
	float length = way.Length();
	if (length < 1e-15f) return 0;
	// Rounding can push the quotient slightly beyond 1, where acos gives NaN; hence the clamp.
	float angle = std::acos(std::clamp(way.x / length, -1.0f, 1.0f)) / Radians;
	return way.y > 0 ? angle : -angle;
}

void Util::CallHost(std::string_view method, const std::vector<std::string> &messages) {
	if (!Host::Me) {
		Log::Error("获得不到JAVA对象");
		return;
	}
	// A standard exception from the host ends here as a log line, so callers never learn of the
	// failure.
	try {
		Host::Me->Call(method, {messages.begin(), messages.end()});
	} catch (const std::exception &error) {
		Log::Error(error.what());
	}
}

std::string Util::SurvivalDayInterval(int day) {
	auto interval = [](int from, int to) { return Format("[{0},{1}]", from, to); };
	if (day > 10000) return "[10000,无限]";
	if (day > 100) {
		// Rounds up to a multiple of 500, so an upper bound belongs to its own group: 500 gives
		// [100,500], 501 gives [500,1000]. The lower bound is kept from falling under 100.
		int to = (day + 499) / 500 * 500;
		return interval(std::max(to - 500, 100), to);
	}
	if (day > 50) return interval(50, 100);
	// Steps of ten in the same way: 20 gives [10,20], 21 gives [20,30], and 0 still gives [0,10].
	int to = std::max((day + 9) / 10 * 10, 10);
	return interval(to - 10, to);
}

int Util::GetMonthDays(int year, int month) {
	switch (month) {
	case 1:
	case 3:
	case 5:
	case 7:
	case 8:
	case 10:
	case 12:
		return 31;
	case 2:
		return year % 400 == 0 || (year % 4 == 0 && year % 100 != 0) ? 29 : 28;
	default:
		return 30;
	}
}

void Util::RemoveChildren(NodeRef parent) {
	if (!parent) return;
	for (NodeRef &child : parent->Children()) {
		child->Show(false); // else it would live on at the scene's root until the frame ends
		child->MoveTo({});
		child->Remove();
	}
}

NodeRef Util::CloneObj(NodeRef obj, NodeRef Parent) {
	NodeRef copy = obj->Clone(Parent);
	copy->scale = {1, 1, 1};
	copy->depth = 0;
	// The copy is shown even if the template is kept hidden.
	copy->Show(true);
	return copy;
}

Vec2 Util::StringToVector(std::string_view str, std::string_view separator) {
	// Only the separator's first character counts; a text without it, such as "3", gives (3, 0).
	auto parts = Split(str, separator.substr(0, 1));
	return {ToFloat(parts[0]), parts.size() > 1 ? ToFloat(parts[1]) : 0};
}

std::string Util::LimitCharacterLength(std::string_view Desc, int Length) {
	size_t most = size_t(std::max(Length, 0));
	// The dots come on top of the limit: "abcdef" with 4 becomes "abcd...". A negative limit
	// counts as 0.
	return ::Length(Desc) > most ? Substring(Desc, 0, most) + "..." : std::string(Desc);
}

const Json &Util::GetSystemInfo() {
	static Global<Json> info;
	if (info->IsNull()) *info = Device::Describe();
	return *info;
}
