// The desktop program: it hosts the library as the phone's app does, which loads it and calls the same function.
#include <SDL_main.h>

int main(int count, char** words) {
    return SDL_main(count, words);
}
