#pragma once

/// Entering the cup, leaving it, and getting ready for an evening: what the player may do now, and what the service
/// says to it. The main screen follows.
namespace PeakPVP::PeakPVPEntry {

/// Whatever is due: to enter or to withdraw in its first two days, and to get ready on an evening.
void OnClickMyMatch();

} // namespace PeakPVP::PeakPVPEntry
