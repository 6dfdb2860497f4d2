// Everything of the game that files can name, beside what the engine has.
#pragma once

namespace Zadodir {

void RegisterGameTypes();  // once is enough, again does no harm

}  // namespace Zadodir
