/*
 * Takes the number of the shown picture from its sprite's name, so the image itself remembers
 * where the film is.
 */
#include "game/world/weather/WeatherSprite.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"

bool WeatherSprite::ShowNext(Image &image, const Art &film, int last) {
	int shown = image.sprite ? ToInt(image.sprite->OwnName()) : 0;
	bool goesOn = shown > 0 && shown < last;
	image.sprite = film(goesOn ? shown + 1 : 1);
	return goesOn;
}
