#pragma once

#include "game/world/places/PlacePanel.h"

#include <string>

namespace CSV {
class moire_def;
}

/// A large picture that is a tangle until it is seen through the decoder slide. Which one is behind it, and how the
/// help explains it, its screen says.
class SpectrumView : public PlacePanel {
public:
	void Created() override;
	void FirstFrame() override;

protected:
	virtual const CSV::moire_def *Variant() = 0;
	virtual std::string Help() const = 0;
	/// The text that sends a player without the decoder slide to where he gets one.
	virtual int NoDecoder() const;
	/// It was seen for the first time since the screen opened.
	virtual void Decoded() {}

private:
	void LinkSliders();
	void OnClickDecodeBtn();
};
