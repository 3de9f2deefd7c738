#pragma once

#include "engine/scene/Node.h"

/// What the VIP card gives, in five parts with their headings (<privileges>).
namespace Privileges {

void Show(NodeRef place);

} // namespace Privileges
