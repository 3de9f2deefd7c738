#pragma once

/// The choice of the language at the first start.
class SetLanguage {
public:
	/// The language index that fits the device: 1 for traditional Chinese, else 0.
	static int GetLanguage();
};
