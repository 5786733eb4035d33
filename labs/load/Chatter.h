#pragma once

/// Lets so many friends write to each other, each once in five seconds, and ask who is online, and
/// prints how long their messages take.
void chat(int players, double seconds);
