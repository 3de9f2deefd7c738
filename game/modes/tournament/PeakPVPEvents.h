#pragma once

/// What the service tells of the tournament by itself: the countdowns, each battle and its end. A push that is late,
/// comes twice or says nothing leaves no screen without a way out.
namespace PeakPVP::PeakPVPEvents {

void Listen();

} // namespace PeakPVP::PeakPVPEvents
