package com.zankgame.SorvSDK;

final class MonitorReport {
    private static String last = "";

    static void ReportData(String event, int seq, int errcode, String apn, int cost, int reqsize, int rspsize,
            String sdk, String ip, int port, String msg, int test, long uin) {
        last = String.join("|", event, "" + seq, "" + errcode, apn, "" + cost, "" + reqsize, "" + rspsize, sdk, ip,
                "" + port, msg, "" + test, "" + uin);
    }

    static String GetQUA() {
        return last;
    }
}
