#pragma once

// Who knows where the legends and the bosses of the areas are, and takes players along.
namespace BossHunter {

void GoThere();  // on foot, and by a warp before that where he is somewhere else

}  // namespace BossHunter
