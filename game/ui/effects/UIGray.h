#pragma once

#include "engine/scene/Component.h"

#include <memory>

struct Material;

/// Shows its picture in grey.
class UIGray : public Component {
public:
	float GrayPara = 1; ///< 0 keeps the colours
	FIELDS(GrayPara)

	void FirstFrame() override;
	void Frame() override;

private:
	std::shared_ptr<Material> mat;
};
