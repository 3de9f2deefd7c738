/*
 * Draws the canvas anew into a picture of the screen's size, copies the wanted part and saves it
 * as a PNG.
 */
#include "game/app/media/Screenshot.h"

#include "engine/draw/Video.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

COMPONENT_NAME(Screenshot)

void Screenshot::Frame() {
	if (Input::Key(KeyCode::A)) CaptureScreen({0, 0, Video::Size().x, Video::Size().y});
}

std::shared_ptr<Texture> Screenshot::CaptureScreen(Rect r) {
	auto screen = Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); });
	int width = int(r.w), height = int(r.h);
	// The casts cut fractions off, so a width of 0.8 becomes 0 and ends here, before any file is
	// written.
	if (!screen || width < 1 || height < 1) return {};
	auto part = std::make_shared<Texture>(Bitmap(width, height));
	for (int y = 0; y < height; y++)
		for (int x = 0; x < width; x++) {
			Pixel pixel = screen->Get(int(r.x) + x, int(r.y) + y);
			pixel.a = 255;
			part->Put(x, y, pixel);
		}
	Files::Write(Paths::Data() + "/ScreenShot.png", part->Png());
	return part;
}
