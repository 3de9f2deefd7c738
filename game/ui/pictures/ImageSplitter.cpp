/*
 * Divides a picture into a square grid once, on the first frame, and puts a clone of "Item" in the
 * mean colour over each cell. The clones grow with the square of gridSize: 100 makes 10000.
 */
#include "game/ui/pictures/ImageSplitter.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"

COMPONENT_NAME(ImageSplitter)

static Color MeanColor(const Texture &picture, int left, int bottom, int width, int height) {
	int sum[4] = {};
	for (int x = left; x < left + width; x++)
		for (int y = bottom; y < bottom + height; y++) {
			Pixel pixel = picture.Get(x, y);
			sum[0] += pixel.r, sum[1] += pixel.g, sum[2] += pixel.b, sum[3] += pixel.a;
		}
	float all = 255.0f * float(width * height);
	// A cell has no pixels when gridSize is larger than a side of the picture; it becomes clear
	// instead of dividing by 0.
	return all > 0 ? Color{float(sum[0]) / all, float(sum[1]) / all, float(sum[2]) / all, float(sum[3]) / all}
	               : Color{0, 0, 0, 0};
}

void ImageSplitter::FirstFrame() {
	if (!texture || gridSize <= 0) return;
	const Texture &picture = *texture->texture;
	// Whole numbers: a picture 1050 wide in 100 cells gets cells of 10, and its last 50 columns
	// are in none.
	int width = picture.Width(), height = picture.Height(), cellWidth = width / gridSize,
	    cellHeight = height / gridSize;
	NodeRef item = node->At("Item");
	for (int i = 0; i < gridSize; i++)
		for (int j = 0; j < gridSize; j++) {
			NodeRef cell = Util::CloneObj(item, node);
			cell->Find<Image>("")->color = MeanColor(picture, cellWidth * i, cellHeight * j, cellWidth, cellHeight);
			cell->SetSize({float(cellWidth), float(cellHeight)});
			// The grid is laid around the node's middle: at a width of 1000 and cells of 10 the
			// centres go from -495 to 495.
			cell->SetLocalPos({float(cellWidth / 2 - width / 2 + cellWidth * i),
			                   float(cellHeight / 2 - height / 2 + cellHeight * j)});
		}
}
