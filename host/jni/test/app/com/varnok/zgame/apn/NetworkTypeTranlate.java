package com.varnok.zgame.apn;

final class NetworkTypeTranlate {
    private static native void onPingResult(boolean ok);

    private static native void pingTest();

    static void test() {
        pingTest();
    }

    static int getAPNType() {
        return 4;
    }

    static int getCarrierType() {
        return 7;
    }

    static void pingRoute(String host) {
        onPingResult(!host.isEmpty());
    }

    static void cancelRoute() {}
}
