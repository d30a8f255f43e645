package com.zankgame.SorvSDK;

final class ApnHelper {
    private static native void ChangeNetworkInfo(int code);

    /** The system reports a new network, on a thread of its own. */
    static void connect(int code) throws InterruptedException {
        Thread thread = new Thread(() -> ChangeNetworkInfo(code));
        thread.start();
        thread.join();
    }
}
