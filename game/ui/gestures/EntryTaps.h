#pragma once

#include <cstddef>

/// For lists whose entries move up when one has gone: the second of two quick taps on one place is not meant for the
/// entry that has just come there.
class EntryTaps {
public:
	/// Asked once for each tap, with what stands there now.
	bool IsMeant(size_t place, const void *entry);

private:
	size_t place = 0;
	const void *entry = nullptr;
	double time = -1; ///< of the last tap that was meant, in real seconds
};
