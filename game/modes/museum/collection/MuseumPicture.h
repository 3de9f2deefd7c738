#pragma once

#include "engine/ui/Image.h"
#include "game/modes/museum/collection/PlaceObject.h"

namespace Museum {

class MuseumFlag;

/// Lets a picture show such a thing; a flag as it flies now.
void ShowPicture(const Ref<Image> &image, const PlaceObject &thing);
/// The same with that flag, which may be somebody else's; null for all that is none.
void ShowPicture(const Ref<Image> &image, const PlaceObject &thing, const MuseumFlag *flag);
/// The same for anything that lists of the museum hold, currencies too.
void ShowPicture(const Ref<Image> &image, const MuseumProp &prop);
/// Colours all of a picture that was shown so.
void TintPicture(const Ref<Image> &image, Color color);

}
