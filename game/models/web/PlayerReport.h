// The makers' page where a player reports another one. It opens with both of them filled in.
#pragma once

#include <cstdint>

namespace game {

// `scene` is 2 in his profile, and 3 after a game. False, and nothing opens: nobody has met him.
bool ReportWithURL(std::uint32_t uin, int scene);

}  // namespace game
