#include "game/ui/pictures/PictureEraser.h"

#include "engine/base/Texts.h"
#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/media/BezierUtils.h"

static constexpr int Brush = 10;        ///< half the side of the square that a point clears
static constexpr float Between = 1.5f;  ///< pixels of the screen between two points of a stroke
static constexpr float LeastWay = 0.5f; ///< pixels of the screen that count as a movement
static constexpr double EnoughShare = 0.99;

void PictureEraser::FirstFrame() {
	if (Prepare()) Reset();
}

void PictureEraser::Reset() {
	Record record = GetRecord();
	int clear = 0;
	for (int x = 0; x < texRender->Width(); x++)
		for (int y = 0; y < texRender->Height(); y++) {
			Pixel pixel = texRender->Get(x, y);
			clear += pixel.a == 0;
			pixel.a = record.done || pixel.a == 0 ? 0 : 255;
			texRender->Put(x, y, pixel);
		}
	if (record.done) return;
	record.clearFromStart = clear;
	auto points = record.points; // erased at the end
	for (const PicturePoint &point : points) {
		rubbed.insert(int64_t(point.X) << 32 | uint32_t(point.Y));
		Erase(point);
	}
}

void PictureEraser::Frame() {
	if (!texRender || GetRecord().done) return;
	if (Input::Down()) penultPos = Input::Pointer();
	if (Input::Held()) Rub(Input::Pointer());
	if (!Input::Held()) twoPoints = false;
}

void PictureEraser::Rub(Vec2 finger) {
	int width = texRender->Width(), height = texRender->Height();
	if (!twoPoints || Distance(lastPos, finger) <= LeastWay) {
		PicturePoint point = ToPicture(Canvas::ToWorld(finger));
		if (point.X < 0 || point.X > width || point.Y < 0 || point.Y > height) return;
		twoPoints = true;
		lastPos = finger;
		return;
	}
	// A curve that leaves the last point in the direction in which the finger came there.
	int segments = std::max(1, int(Distance(lastPos, finger) / Between));
	std::vector<Vec3> curve = BezierUtils::GetCubicBeizerList(lastPos, penultPos, finger, segments);
	curve.insert(curve.begin(), lastPos);
	Record record = GetRecord();
	for (const Vec3 &place : curve) {
		PicturePoint point = ToPicture(Canvas::ToWorld(place));
		if (point.X + Brush < 0 || point.X - Brush > width || point.Y + Brush < 0 || point.Y - Brush > height) continue;
		int64_t key = int64_t(point.X) << 32 | uint32_t(point.Y);
		if (rubbed.contains(key)) continue;
		if (!MayErase(float(TransparentPointNum) / float(width * height))) break;
		rubbed.insert(key);
		record.points.push_back(point);
		Erase(point);
		if (record.done) break;
	}
	lastPos = finger;
	penultPos = curve[curve.size() - 2];
}

void PictureEraser::Erase(PicturePoint point) {
	TransparentPointNum += Clear(point, Brush);
	Record record = GetRecord();
	if (record.done) return;
	float share = float(TransparentPointNum) / float(texRender->Width() * texRender->Height() - record.clearFromStart);
	record.progress = AsText(share * 100);
	if (!(share > EnoughShare)) return;
	record.progress = "100";
	record.points.clear();
	record.done = true;
	Reset(); // what is left of it goes by itself
	Finished();
}
