#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The last screen of a game whose data cannot be used.
class DataExceptionPanel : public Panel {
public:
	static inline Global<Ref<DataExceptionPanel>> Me;
	void Init(int code, const std::string &desc) {}
};
