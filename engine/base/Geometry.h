#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

/// A point or direction on a plane; x to the right, y up.
struct Vec2 {
	float x = 0, y = 0;

	bool operator==(const Vec2 &) const = default;
	Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
	Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
	Vec2 operator-() const { return {-x, -y}; }
	Vec2 operator*(float f) const { return {x * f, y * f}; }
	Vec2 operator/(float f) const { return {x / f, y / f}; }
	Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
	Vec2 &operator+=(Vec2 o) { return *this = *this + o; }
	Vec2 &operator-=(Vec2 o) { return *this = *this - o; }
	float Length() const { return std::sqrt(x * x + y * y); }
};

/// A point or direction in the scene; z is the depth, which drawing ignores.
struct Vec3 {
	float x = 0, y = 0, z = 0;

	Vec3() = default;
	constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
	Vec3(Vec2 v) : x(v.x), y(v.y) {}
	operator Vec2() const { return {x, y}; }
	bool operator==(const Vec3 &) const = default;
	Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
	Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
	Vec3 operator-() const { return {-x, -y, -z}; }
	Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
	Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
	Vec3 &operator+=(Vec3 o) { return *this = *this + o; }
	Vec3 &operator-=(Vec3 o) { return *this = *this - o; }
	float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

inline float Distance(Vec2 a, Vec2 b) { return (b - a).Length(); }
inline float Distance(Vec3 a, Vec3 b) { return (b - a).Length(); }

template<class T>
T Lerp(T a, T b, float t) {
	return a + (b - a) * std::clamp(t, 0.0f, 1.0f);
}

/// From a towards b by at most `step`; b itself once it is that near.
template<class V>
V MoveTowards(V a, V b, float step) {
	V way = b - a;
	float length = way.Length();
	if (length <= step || length == 0) return b;
	return a + way * (step / length);
}
inline float MoveTowards(float a, float b, float step) {
	return std::abs(b - a) <= step ? b : a + (b > a ? step : -step);
}

struct Rect {
	float x = 0, y = 0, w = 0, h = 0; ///< lower left corner and size

	bool operator==(const Rect &) const = default;
	bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h; }
	Vec2 Center() const { return {x + w / 2, y + h / 2}; }
};

/// Red, green, blue and opacity, each 0 to 1.
struct Color {
	float r = 1, g = 1, b = 1, a = 1;

	bool operator==(const Color &) const = default;
	Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
	Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
	/// From 0xRRGGBB or, with `alpha`, 0xRRGGBBAA.
	static constexpr Color Hex(uint32_t value, bool alpha = false) {
		if (!alpha) value = value << 8 | 0xFF;
		return {(value >> 24 & 255) / 255.0f, (value >> 16 & 255) / 255.0f, (value >> 8 & 255) / 255.0f,
			(value & 255) / 255.0f};
	}
};

/// A flat transformation: turns, scales, mirrors and moves points.
struct Matrix {
	float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0; ///< (x, y) goes to (a·x + c·y + tx, b·x + d·y + ty)

	Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
	/// First `o`, then this one.
	Matrix operator*(const Matrix &o) const {
		return {a * o.a + c * o.b, b * o.a + d * o.b, a * o.c + c * o.d, b * o.c + d * o.d,
			a * o.tx + c * o.ty + tx, b * o.tx + d * o.ty + ty};
	}
	/// The way back; a flattened matrix (scale 0) sends every point to the origin.
	Matrix Inverse() const {
		float det = a * d - b * c;
		if (det == 0) return {0, 0, 0, 0, 0, 0};
		float f = 1 / det;
		return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
	}
};
