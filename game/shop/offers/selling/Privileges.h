#pragma once

#include "engine/scene/Node.h"

/// What the VIP card gives, in five parts with their headings (<privileges>).
namespace Privileges {

constexpr int Frame = 8; ///< the head frame that comes with it
void Show(NodeRef place);

} // namespace Privileges
