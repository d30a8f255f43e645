/* A host in another language. All that it knows of the library is the names, as any loader finds them. */
#include <stdio.h>
#include <string.h>

typedef void (*Callback)(unsigned long length, unsigned long id, void* record);

const void* InitCallBackFunc(Callback callback);
long OnZelSDKMessage(unsigned long length, const void* record);
long UpdateFrame(void);
long UpdateTimer(void);
long SetJavaVm(void* vm);
void SetJavaVMForPlatform(void* vm);
void* GetTamboHallInstance(void);
void ReleaseTamboHall(void);
void* GetTimerManager(void);
void* GetInviteData(void);

static int answers = 0, faults = 0;

static void hear(unsigned long length, unsigned long id, void* record) {
    answers += length > 0 && id != 0 && record != NULL;
}

static void expect(int holds, const char* what) {
    if (holds) return;
    printf("not so: %s\n", what);
    ++faults;
}

int main(void) {
    const int loginInfo = 15;
    const char none[44] = {0};

    SetJavaVm(NULL);
    SetJavaVMForPlatform(NULL);
    expect(GetTimerManager() == NULL, "time stands still before there is a hall");
    expect(InitCallBackFunc(hear) != NULL, "the library answers");
    expect(GetTamboHallInstance() != NULL, "a hall starts when somebody asks for it");
    expect(GetTimerManager() != NULL, "and has its time");
    expect(memcmp(GetInviteData(), none, sizeof none) == 0, "nobody has invited the player");
    UpdateFrame();
    UpdateTimer();
    OnZelSDKMessage(sizeof loginInfo, &loginInfo);
    expect(answers == 1, "it tells who is logged in");

    ReleaseTamboHall();
    ReleaseTamboHall();
    expect(GetTimerManager() == NULL, "it ends when it is released");
    UpdateFrame();
    expect(GetTamboHallInstance() != NULL, "the next one starts");
    InitCallBackFunc(NULL);
    return faults;
}
